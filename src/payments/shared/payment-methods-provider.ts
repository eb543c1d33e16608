import { Injectable, inject } from '@angular/core';
import type { FirstPage } from '~/auth/shared/auth';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AuthState } from '~/core/session/auth-state';
import { translate } from '~/core/translation/translation-service';
import type { CustomerCharge } from '~/models/customer-charge';
import type { PaymentMethod } from '~/models/payment-method';
import { parsePaymentMethods, type StatusLook } from './payment-methods';

/** The two deposits in cents, or the code that came with them. */
export type MicroDeposits = { amounts: [number, number] } | { code: string };

/** The account's cards and bank accounts. `CardService` saves cards. */
@Injectable({ providedIn: 'root' })
export class PaymentMethodsProvider {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly authState = inject(AuthState);
  private readonly authModal = inject(AuthModalService);

  /** All payment methods, with their groups. A bank account's client secret must stay here, so pages pass ids. */
  readonly methods: QuerySource<(PaymentMethod & StatusLook)[]> = {
    key: ['payment-methods', 'all'],
    fetch: async () =>
      parsePaymentMethods(await this.http.get('api/v1/customer/payment-methods?includes=account_teams')),
  };

  /** With `force`, the methods are read anew. */
  getPaymentMethods(force = false): Promise<PaymentMethod[]> {
    return this.queries.fetch(this.methods, force ? 0 : undefined);
  }

  /**
   * Asks guests to save their account before money comes in or can be charged: a guest could never sign in again to use
   * the money, or to stop charges.
   */
  async requireAccount(firstPage?: FirstPage): Promise<void> {
    if (!this.authState.isGuest()) return;
    await this.authModal.openAuthModal('convert', firstPage);
    if (this.authState.isGuest()) throw new Error(translate('Please save your account first.'));
  }

  /** Adds a bank account. `StripeProvider` then asks for its details, with the client secret of the answer. */
  async addBankAccount(): Promise<PaymentMethod> {
    await this.requireAccount();
    return this.write(this.http.post('api/v1/customer/payment-methods', { type: 'us_bank_account' }));
  }

  confirmPaymentMethod(id: number): Promise<void> {
    return settleWrite(
      () => this.write(this.http.post(api`api/v1/customer/payment-methods/${id}/confirm`)),
      async () => {
        const account = await this.readAnew(id);
        return account?.status === 'succeeded' || account?.action_required === 'collect_microdeposit_info';
      },
    );
  }

  /** The status "inactivated" means that the account has failed for good. */
  async validateMicroDeposit(id: number, deposits: MicroDeposits): Promise<{ status: string }> {
    const path = api`api/v1/customer/payment-methods/${id}/verify-microdeposits`;
    try {
      return await this.write(this.http.post<PaymentMethod>(path, deposits));
    } catch (error) {
      // The deposits may be accepted although an answer was lost, now or earlier.
      const account = await this.readAnew(id).catch(() => undefined);
      if (!account || account.status === 'action_required') throw error;
      return account;
    }
  }

  makeCardPrimary(id: number): Promise<unknown> {
    return this.write(this.http.post(api`api/v1/customer/payment-methods/${id}/set-as-primary`));
  }

  removePaymentMethod(id: number): Promise<unknown> {
    return this.write(this.http.delete(api`api/v1/customer/payment-methods/${id}`));
  }

  associatePaymentMethodWithTeam(teamId: number, paymentMethodId: number): Promise<unknown> {
    const body = { account_team_id: teamId, payment_method_id: paymentMethodId };
    return this.write(this.http.post(api`api/v1/customer/account-teams/${teamId}/set-payment-method`, body));
  }

  removePaymentMethodFromTeam(teamId: number): Promise<unknown> {
    return this.write(this.http.post(api`api/v1/customer/account-teams/${teamId}/remove-payment-method`));
  }

  /** Charges an amount in cents. The money becomes credit, or pays a debt. */
  async addCredit(paymentMethodId: number, amount: number): Promise<CustomerCharge> {
    try {
      return await this.http.post('api/v1/customer/charges', { payment_method_id: paymentMethodId, amount });
    } finally {
      // Also after a failure: the charge may have arrived.
      this.queries.invalidate(...MONEY);
    }
  }

  private async readAnew(id: number): Promise<PaymentMethod | undefined> {
    return (await this.getPaymentMethods(true)).find((method) => method.id === id);
  }

  private async write<T>(request: Promise<T>): Promise<T> {
    const answer = await request;
    this.queries.invalidate(['payment-methods']);
    return answer;
  }
}
