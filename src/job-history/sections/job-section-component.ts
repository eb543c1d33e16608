import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A card of a past job, with its icon and header. */
@Component({
  selector: 'app-job-section',
  imports: [CardComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-card role="region" [attr.aria-label]="header() | translate">
      <div class="lines">
        <div>
          <h3 class="line header-inline">
            <vesk-image class="header-size" [src]="icon()" />{{ header() | translate }}
          </h3>
          @if (helper()) {
            <p class="muted helper">{{ helper() | translate }}</p>
          }
        </div>
        <ng-content />
      </div>
    </vesk-card>
  `,
  styleUrl: './_section.scss',
  styles: `
    // If rows are buttons, the card must not look like one.
    vesk-card:hover {
      scale: none !important;
      cursor: auto;
    }

    .helper {
      margin: 2px 0 0 28px;
    }
  `,
})
export class JobSectionComponent {
  readonly icon = input.required<string>();
  readonly header = input.required<string>();
  readonly helper = input('');
}
