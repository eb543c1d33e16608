import { Component, input, output } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/** One way on from a page that asks what to do next. Its texts come translated. */
@Component({
  selector: 'app-choice-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent],
  template: `
    <vesk-card class="card-button-only">
      <vesk-card-button (action)="chosen.emit()">
        <span class="choice">
          <vesk-image class="no-margin" width="24" [src]="image()" />
          <span>
            <span class="header-inline">{{ name() }}</span>
            @if (helper()) {
              &ngsp;<span class="helper-inline">{{ helper() }}</span>
            }
            <span class="text secondary-body-inline"><ng-content /></span>
          </span>
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styles: `
    :host,
    .text {
      display: block;
    }
    .choice {
      display: flex;
      align-items: center;
      gap: 12px;
      padding-block: 6px;
    }
    vesk-image {
      flex: none;
      color: var(--vesk-text-muted);
    }
  `,
})
export class ChoiceCardComponent {
  readonly image = input.required<string>();
  readonly name = input.required<string>();
  readonly helper = input<string>();
  readonly chosen = output();
}
