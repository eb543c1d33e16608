import { Component, input } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A notice between cards or inside a card. `tone` is a background class such as "yellow-background". */
@Component({
  selector: 'app-card-notice',
  imports: [AlertComponent, ImageComponent],
  template: `
    <vesk-alert [class]="tone()">
      @if (icon()) {
        <vesk-image class="no-margin" width="18" [src]="icon()" />
      }
      <div><ng-content /></div>
    </vesk-alert>
  `,
  styles: `
    vesk-alert {
      --text-size: 14px;
      display: flex;
      align-items: flex-start;
      gap: 10px;
      padding: 12px;
      border-radius: var(--vesk-radius-md);
    }

    vesk-image {
      top: 1px;
    }

    .yellow-background > vesk-image {
      color: var(--vesk-amber);
    }

    .red-background > vesk-image {
      color: var(--vesk-red);
    }

    div {
      flex: 1;
      min-width: 0;
    }
  `,
})
export class CardNoticeComponent {
  readonly icon = input<string>();
  readonly tone = input('');
}
