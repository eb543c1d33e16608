import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';

/** Says that a renewal is unpaid, or that the plan has ended because of it. Content follows the text. */
@Component({
  selector: 'app-payment-problem',
  imports: [AlertComponent, ImageComponent, TranslatePipe],
  template: `
    <vesk-alert class="red-background">
      <div class="fields">
        <div class="lines">
          <h2 class="with-icon">
            <vesk-image width="20" src="assets/img/alert-red.svg" />
            {{
              (owes() ? 'Your Subscription Payment Failed' : 'Plan Canceled Due to Failed Payment')
                | translate
            }}
          </h2>
          <p>
            {{
              (owes()
                ? 'Please select a payment method and confirm your subscription.'
                : 'Please select a payment method and a subscription.'
              ) | translate
            }}
          </p>
        </div>
        <ng-content />
      </div>
    </vesk-alert>
  `,
  styleUrl: '../shared/money-page.scss',
})
export class PaymentProblemComponent {
  readonly owes = input.required<boolean>();
}
