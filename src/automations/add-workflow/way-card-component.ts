import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';

/** One way to a new automation: a picture, a name, and what the page says about it (the content). */
@Component({
  selector: 'app-way-card',
  imports: [CardButtonComponent, CardComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-card class="card-button-only subtle-zoom">
      <vesk-card-button (action)="action.emit()">
        <span class="line">
          <vesk-image width="36" [src]="image()" />
          <span class="texts">
            <span class="header-inline">{{ header() | translate }}</span>
            <ng-content />
          </span>
        </span>
      </vesk-card-button>
    </vesk-card>
  `,
  styleUrl: '../../styles/_icon-lines.scss',
})
export class WayCardComponent {
  readonly image = input.required<string>();
  readonly header = input.required<string>();
  readonly action = output();
}
