import { Component } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { SMART_NUMBER_PRICE } from '../proxy-number';

/** Says what a smart number costs. It stands beside everything that buys one. */
@Component({
  selector: 'app-smart-number-pricing',
  imports: [TranslatePipe],
  template: `
    <span class="secondary-body-inline">{{
      'You will be immediately charged {price}, with a recurring charge of {price} per year for each smart number.'
        | translate: { price }
    }}</span>
  `,
})
export class SmartNumberPricingComponent {
  protected readonly price = SMART_NUMBER_PRICE;
}
