import { Injectable, inject } from '@angular/core';
import type { Stripe, StripeCardElement } from '@stripe/stripe-js';
import { environment } from '~/core/environment/environment';
import { ModalService } from '~/core/modal/modal-service';

export interface BankSetup {
  /** The account holder's full name. */
  name: string;
  client_secret: string;
}

/** The status is "requires_payment_method" if the dialog was left without linking an account. */
export interface BankSetupResult {
  setupIntent?: { status: string };
  error?: { message?: string };
}

/** The payment provider's browser client. It loads when it is first needed, and only with a `stripe_key`. */
@Injectable({ providedIn: 'root' })
export class StripeProvider {
  private readonly modals = inject(ModalService);

  private client?: Promise<Stripe>;

  /** Without a key, the application uses its own card field and bank dialog. */
  readonly hasKey = environment.stripe_key !== '';

  getInstance(): Promise<Stripe> {
    return (this.client ??= this.initialize().catch((cause: unknown) => {
      this.client = undefined;
      throw new Error('The payment form could not be loaded. Please check your internet and try again.', {
        cause,
      });
    }));
  }

  /** An unmounted card field, in a group of its own: a group holds only one field, and two may be open at once. */
  async getCardElement(): Promise<StripeCardElement> {
    return (await this.getInstance()).elements().create('card', { iconStyle: 'solid' });
  }

  /**
   * Opens the dialog in which the customer links a bank account, and waits until it closes. A button's action must not
   * wait for this: meanwhile no other button works, not even in the dialog.
   */
  async collectBankAccountForSetup({ name, client_secret }: BankSetup): Promise<BankSetupResult> {
    if (!this.hasKey) return this.collectLocally({ name, client_secret });
    return (await this.getInstance()).collectBankAccountForSetup({
      clientSecret: client_secret,
      params: { payment_method_type: 'us_bank_account', payment_method_data: { billing_details: { name } } },
    });
  }

  private async collectLocally(setup: BankSetup): Promise<BankSetupResult> {
    const isLinked = await this.modals.open<boolean>(
      import('./bank-dialog/bank-dialog').then((file) => file.BankDialog),
      { label: 'Link a Bank Account', params: { setup }, width: '420px', narrow: 'sheet' },
    );
    return { setupIntent: { status: isLinked ? 'requires_confirmation' : 'requires_payment_method' } };
  }

  private async initialize(): Promise<Stripe> {
    const { loadStripe } = await import('@stripe/stripe-js/pure');
    const client = await loadStripe(environment.stripe_key);
    if (!client) throw new Error();
    return client;
  }
}
