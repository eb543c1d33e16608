import { booleanAttribute, Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { isImageUrl } from '~/messages/shared/attachments/file-kinds';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { attachmentAddress, fileNameOf } from './ticket-files';

/** The files of comments. A press opens a file. Takes no room without files. */
@Component({
  selector: 'app-ticket-attachments',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <span class="helper-inline">{{ 'Attachments:' | translate }}</span>
    @for (file of shown(); track $index) {
      <button type="button" class="action-body-inline" (click)="util.openUrl(file.address)">
        @if (file.isPicture) {
          <vesk-image class="no-margin" width="135" loading="lazy" [src]="file.address" [label]="file.name" />
        } @else {
          {{ file.name }}
        }
      </button>
    }
  `,
  styles: `
    :host(:not([hidden])) {
      display: grid;
      justify-items: start;
      gap: 6px;
    }
    button {
      text-align: start;
      overflow-wrap: anywhere;
    }
  `,
  host: { '[hidden]': '!shown().length' },
})
export class TicketAttachmentsComponent {
  protected readonly util = inject(UtilService);

  readonly files = input<readonly string[]>();
  /** Whether to show pictures instead of their names. */
  readonly withPictures = input(false, { transform: booleanAttribute });

  protected readonly shown = computed(() =>
    (this.files() ?? []).map((file) => {
      const address = attachmentAddress(file);
      return { address, name: fileNameOf(file), isPicture: this.withPictures() && isImageUrl(address) };
    }),
  );
}
