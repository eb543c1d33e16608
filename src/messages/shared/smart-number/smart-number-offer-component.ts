import { Component, computed, inject, input } from '@angular/core';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { AuthState } from '~/core/session/auth-state';
import { isOnFile } from '~/payments/shared/payment-methods';
import { PaymentMethodsProvider } from '~/payments/shared/payment-methods-provider';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CommunicationService } from '../communication-service';
import { hasBothNumbers } from '../proxy-number';

/**
 * Shows its content to people who can buy smart numbers. Others see what is missing: signing up, or a card.
 *
 *     <app-smart-number-offer backPage="messages"><vesk-button text="Buy" [action]="buy" /></app-smart-number-offer>
 */
@Component({
  selector: 'app-smart-number-offer',
  imports: [AlertComponent, ButtonComponent, LoadErrorComponent, TextComponent],
  template: `
    @if (reads.pending() || reads.error()) {
      <vesk-load-error [query]="reads" />
    } @else if (authState.isGuest()) {
      <vesk-alert>
        <vesk-text body="Please complete your account signup to create a smart number." />
      </vesk-alert>
      <vesk-button type="button" text="Complete Signup" [class]="buttonClass()" [action]="completeSignup" />
    } @else if (isOpen()) {
      <ng-content />
    } @else {
      <vesk-alert>
        <vesk-text body="Please add a credit card to create a smart number." />
      </vesk-alert>
      <vesk-button
        type="button"
        text="Add Payment Method"
        [class]="buttonClass()"
        [action]="addPaymentMethod"
      />
    }
  `,
  styles: ':host:empty { display: none; }',
  host: { class: 'fields' },
})
export class SmartNumberOfferComponent {
  private readonly authModal = inject(AuthModalService);
  private readonly communication = inject(CommunicationService);
  private readonly panel = inject(RightSidePanelService);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  protected readonly authState = inject(AuthState);

  /** The page to return to from the form that adds a card. */
  readonly backPage = input.required<string>();
  /** The look of the buttons, for a page whose main action is another. */
  readonly buttonClass = input('primary full-width');

  private readonly numbers = query(() => this.communication.proxyNumbers);
  private readonly methods = query(() => (this.authState.isGuest() ? null : this.paymentMethods.methods));
  protected readonly reads = together(this.numbers, this.methods);
  /** Whether the content shows. An account with both numbers needs no card: there is nothing left to buy. */
  readonly isOpen = computed(() => {
    const canPay = !this.authState.isGuest() && !!this.methods.data()?.some(isOnFile);
    return canPay || hasBothNumbers(this.numbers.data() ?? []);
  });

  protected readonly completeSignup = () => void this.authModal.openAuthModal('sign-up');
  protected readonly addPaymentMethod = () =>
    this.panel.navigateTo('payment-methods/payment-method-form', { backPage: this.backPage() });
}
