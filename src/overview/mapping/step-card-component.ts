import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** One step of mapping or scanning a property: a card that begins with a picture and a header. */
@Component({
  selector: 'app-step-card',
  imports: [CardComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-card>
      <div class="content">
        <h2>
          @if (picture()) {
            <vesk-image class="no-margin" width="36" [src]="picture()" />
          }
          {{ header() | translate }}
        </h2>
        <ng-content />
      </div>
    </vesk-card>
  `,
  styles: `
    vesk-card {
      --card-padding: 14px;
    }
    .content {
      display: grid;
      gap: 10px;
    }
    h2 {
      display: flex;
      align-items: center;
      gap: 12px;
      font-size: 16px;
    }
  `,
})
export class StepCardComponent {
  readonly header = input.required<string>();
  readonly picture = input<string>();
}
