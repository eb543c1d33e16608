import { Component, computed, input, model } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { sourceDataLines } from '~/core/util/format-source-data-value';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A record as its source has sent it, folded away behind a link. */
@Component({
  selector: 'app-source-data',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="action-body-inline"
      [attr.aria-expanded]="isExpanded()"
      (click)="isExpanded.set(!isExpanded())"
    >
      {{ label() ?? ('View source data' | translate) }}
      <vesk-image
        class="no-margin"
        width="14"
        [src]="isExpanded() ? 'assets/svg/chevron-up.svg' : 'assets/svg/chevron-down.svg'"
      />
    </button>
    <div class="fold" [class.open]="isExpanded()">
      <div>
        @for (line of lines(); track $index) {
          <div>• {{ line }}</div>
        }
      </div>
    </div>
  `,
  styles: `
    :host {
      --text-color: var(--vesk-accent);
      display: block;
    }

    .fold {
      display: grid;
      grid-template-rows: 0fr;
      color: var(--vesk-text-secondary);
      font-size: 13px;
      overflow-wrap: anywhere;
      opacity: 0;
      visibility: hidden;
      transition: 300ms ease-in-out;
      transition-property: grid-template-rows, opacity, visibility;

      > div {
        overflow: hidden;
      }
    }

    .open {
      grid-template-rows: 1fr;
      opacity: 1;
      visibility: visible;
    }
  `,
})
export class SourceDataComponent {
  readonly data = input.required<Record<string, unknown> | null | undefined>();
  /** The link's text, translated, if the record is not a reservation. */
  readonly label = input<string>();
  readonly isExpanded = model(false);

  protected readonly lines = computed(() => sourceDataLines(this.data()));
}
