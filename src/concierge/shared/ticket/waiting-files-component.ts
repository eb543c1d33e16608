import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { WaitingFiles } from './waiting-files';

/** The files that will be sent; each can be removed. Without files, the component takes no room. */
@Component({
  selector: 'app-waiting-files',
  imports: [TranslatePipe],
  template: `
    <span class="helper-inline">{{ 'Attachments:' | translate }}</span>
    @for (file of files().all(); track file.fileKey) {
      <div role="group" [attr.aria-label]="file.filename">
        <span class="body-inline">{{ file.filename }}</span>
        <button type="button" class="action-body-inline" (click)="files().remove(file.fileKey)">
          {{ 'remove' | translate }}
        </button>
      </div>
    }
  `,
  styles: `
    :host(:not([hidden])) {
      display: grid;
      gap: 6px;
    }
    div {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      align-items: center;
      gap: 12px;
      overflow-wrap: anywhere;
    }
    button {
      --text-color: var(--vesk-red);
    }
  `,
  host: { '[hidden]': '!files().all().length' },
})
export class WaitingFilesComponent {
  readonly files = input.required<WaitingFiles>();
}
