import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { type ProxyNumber, SMART_NUMBER_NAMES, smartNumberPrice } from '../proxy-number';

/** Says what a smart number costs, or all of `types` together. Stands beside everything that buys a number. */
@Component({
  selector: 'app-smart-number-pricing',
  imports: [TranslatePipe],
  template: `
    <span class="secondary-body-inline">
      @if (types().length) {
        {{
          '{numbers}: You will be immediately charged {price}, with a recurring charge of {price} per year.'
            | translate: { numbers: names(), price: price() }
        }}
      } @else {
        {{
          'You will be immediately charged {price}, with a recurring charge of {price} per year for each smart number.'
            | translate: { price: price() }
        }}
      }
    </span>
  `,
})
export class SmartNumberPricingComponent {
  /** What will be bought, if that is known. */
  readonly types = input<readonly ProxyNumber['number_type'][]>([]);

  protected readonly names = computed(() =>
    this.types()
      .map((type) => translate(SMART_NUMBER_NAMES[type]))
      .join(' + '),
  );
  protected readonly price = computed(() => smartNumberPrice(this.types().length || 1));
}
