import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** A plan to choose. The chosen plan unfolds: its features are between its content and the content marked `footer`. */
@Component({
  selector: 'app-plan-offer',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <button type="button" [attr.aria-pressed]="isChosen()" (click)="chosen.emit()">
      <strong>{{ name() | translate }}</strong>
      <span class="supporting about">{{ description() | translate }}</span>
      <span class="price"
        ><strong>{{ price() }}</strong
        >&ngsp;<span class="hint">{{ unit() | translate }}</span></span
      >
    </button>
    @if (isChosen()) {
      <div class="lines opened">
        <ng-content />
        <h3>{{ featuresTitle() | translate }}</h3>
        @for (feature of features(); track feature) {
          <p class="with-icon supporting">
            <vesk-image src="assets/img/checkmark-green.svg" />{{ feature | translate }}
          </p>
        }
        <ng-content select="[footer]" />
      </div>
    }
  `,
  styleUrls: ['../shared/money-page.scss', './plan-offer-component.scss'],
  host: { '[class.chosen]': 'isChosen()' },
})
export class PlanOfferComponent {
  readonly name = input.required<string>();
  readonly description = input.required<string>();
  readonly price = input.required<string>();
  readonly unit = input.required<string>();
  readonly featuresTitle = input.required<string>();
  readonly features = input.required<readonly string[]>();
  readonly isChosen = input.required<boolean>();

  readonly chosen = output();
}
