import { Component, input } from '@angular/core';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ForAdminsComponent } from '~/shell/for-admins/for-admins-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Says that the property's price is lower than the pro's, and offers to raise it. */
@Component({
  selector: 'app-low-price',
  imports: [
    AlertComponent,
    ButtonComponent,
    ForAdminsComponent,
    ImageComponent,
    TextComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  template: `
    <vesk-alert class="yellow-background">
      <div>
        <vesk-image class="header-size" src="assets/img/request-failed.svg" />
        <vesk-text [header]="header()" />
      </div>
      <vesk-text
        body="Your price for this service is lower than the pro’s price so it is less likely they will accept your request. You can keep your price the same or increase it."
      />
      <app-for-admins>
        <vesk-button
          class="secondary full-width"
          type="button"
          [text]="'Change My Rate to {price}' | translate: { price: price() | vcurrency }"
          [action]="changeRates()"
        />
      </app-for-admins>
    </vesk-alert>
  `,
  styles: `
    vesk-alert {
      display: grid;
      gap: 8px;
    }
  `,
})
export class LowPriceComponent {
  readonly header = input.required<string>();
  /** The lowest price that the pro accepts, in cents. */
  readonly price = input<number | null>();
  readonly changeRates = input.required<() => unknown>();
}
