import { DestroyRef, inject, signal } from '@angular/core';
import { Steps } from '~/core/data/steps';
import { errorMessage, missingRecord } from '~/core/http/api-error';
import { Loading } from '~/core/loading/loading';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { PaymentMethod } from '~/models/payment-method';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';
import { type BankSetupResult, StripeProvider } from '../stripe-provider';

const NOT_LINKED = 'Please complete the Stripe onboarding process to add a bank account.';
const ADDING_FAILED = 'Error adding bank account. {message}';

const isLinked = ({ setupIntent }: BankSetupResult) =>
  !!setupIntent && setupIntent.status !== 'requires_payment_method';

/**
 * Links a bank account through the provider's dialog, and shows the result. A second try goes on with the same
 * account. Create it where `inject()` works.
 */
export class BankLinking {
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly stripe = inject(StripeProvider);
  private readonly util = inject(UtilService);
  private readonly page = inject(DestroyRef);

  private readonly steps = new Steps();
  private hasDetails = false;

  readonly isRunning = signal(false);

  constructor(private readonly onDone: () => Promise<void>) {}

  addAccount(name: string): Promise<void> {
    return this.run(async () => {
      const account = await this.steps.create(
        'account',
        () => this.provider.addBankAccount(),
        () => this.findUnlinked(),
      );
      // The person has left the page, so no dialog should open over the next one.
      if (this.page.destroyed) return;
      this.hasDetails ||= isLinked(await this.collect(account, name));
      await this.confirm(account.id);
    });
  }

  /** Afterwards, `vesk-payment-method-card` offers to confirm the account. */
  addMissingInfo(id: number | undefined, name: string): Promise<void> {
    return this.run(async () => {
      const account = (await this.provider.getPaymentMethods()).find((method) => method.id === id);
      const result = await this.collect(account, name);
      if (result.error) throw new Error(result.error.message);
      if (!isLinked(result)) return this.util.showWarning(NOT_LINKED);
      this.util.showSuccess('Bank account added successfully.');
      await this.onDone();
    });
  }

  /** Finds an unfinished account, which can be used like a new one. */
  private async findUnlinked(): Promise<PaymentMethod | undefined> {
    const methods = await this.provider.getPaymentMethods(true);
    return methods.findLast(({ action_required }) => action_required === 'collect_bank_info');
  }

  private collect(account: PaymentMethod | undefined, name: string): Promise<BankSetupResult> {
    const client_secret = account?.metadata.stripe?.client_secret;
    if (!client_secret) throw missingRecord();
    return this.stripe.collectBankAccountForSetup({ name, client_secret });
  }

  @Loading()
  private async confirm(id: number): Promise<void> {
    try {
      await this.provider.confirmPaymentMethod(id);
    } catch (error) {
      return this.showFailure('Error confirming bank account. {message}', error);
    }
    this.util.showSuccess('Bank account confirmed successfully.');
    await this.onDone();
  }

  private async run(work: () => Promise<void>): Promise<void> {
    this.isRunning.set(true);
    try {
      await work();
    } catch (error) {
      this.showFailure(ADDING_FAILED, error);
    } finally {
      this.isRunning.set(false);
    }
  }

  private showFailure(sentence: string, error: unknown): void {
    // Not translated: the back end's answer for an account whose dialog was left early.
    const isTooEarly = errorMessage(error) === 'This action is not allowed!';
    if (isTooEarly) this.util.showWarning(NOT_LINKED);
    else this.util.showError(failureWith(sentence, error));
  }
}
