import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { BillingBalance } from '~/models/billing-balance';
import type { BillingHistoryItem, CompleteHistoryItem, RefundRequest } from '~/models/billing-history-item';
import type { CustomerCharge } from '~/models/customer-charge';
import type { JobBilling } from '~/models/job-billing';
import type { PaymentMethod } from '~/models/payment-method';

/** In cents. */
export const BUNDLE_PRICE = 50_000;

/** The account's credit, payments and refunds. */
@Injectable({ providedIn: 'root' })
export class AccountBillingService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly client = inject(ClientService);

  readonly balance: QuerySource<BillingBalance> = {
    key: ['billing', 'balance'],
    fetch: () => this.http.get('api/v1/customer/billing/balance-history'),
    age: 60_000,
  };

  readonly customerCharges = this.charges();

  getBillingDataForCustomerTeam(groupId: number): Promise<BillingBalance> {
    return this.http.get(api`api/v1/customer/billing/balance-history?customer_account_team_id=${groupId}`);
  }

  /** The balance of the account that pays for this job. */
  getBillingDataFromJobId(jobId: number): Promise<BillingBalance> {
    return this.http.get(api`api/v1/customer/billing/balance-history?billing_account_from_job_id=${jobId}`);
  }

  charges(
    filter: { payment_method_ids?: readonly number[]; status?: readonly CustomerCharge['status'][] } = {},
  ): QuerySource<CustomerCharge[]> {
    return {
      key: ['billing', 'charges', filter],
      fetch: () => this.http.get(api`api/v1/customer/charges?${filter}`),
    };
  }

  /** The history of all properties, or of some. `withPaymentMethods` completes the items. */
  billingHistory(propertyIds: readonly number[] = []): QuerySource<BillingHistoryItem[]> {
    return {
      key: ['billing', 'history', propertyIds.join()],
      fetch: async () => {
        const items = await this.http.get<BillingHistoryItem[]>(
          api`api/v1/customer/billing/history?${{ 'filters[address_ids]': propertyIds }}`,
        );
        return items.map((item) => ({ ...item, refund_type: refundType(item) }));
      },
    };
  }

  cleaningBilling(jobId: number): QuerySource<JobBilling & { amountUsedSum: number }> {
    return {
      key: ['billing', 'job', jobId, 'info'],
      fetch: async () => {
        const billing = await this.http.get<JobBilling>(api`api/v1/customer/cleanings/${jobId}/billing/info`);
        const amounts = billing.details.map((detail) => detail.amount_used);
        return { ...billing, amountUsedSum: amounts.reduce((sum, amount) => sum + amount, 0) };
      },
    };
  }

  /** The credits that the account got for a job. */
  billingCredits(jobId: number): QuerySource<{ amount: number }[]> {
    return {
      key: ['billing', 'job', jobId, 'credits'],
      fetch: () => this.http.get(api`api/v1/customer/cleanings/${jobId}/billing/credits-added`),
    };
  }

  billingRefund(request: RefundRequest): Promise<void> {
    return this.moveMoney(this.http.post('api/v1/customer/billing/refund', request));
  }

  requestWaiveFee(bookingId: number): Promise<void> {
    return this.moveMoney(this.http.put(api`api/v1/customer/bookings/${bookingId}/waive-cancellation-fee`));
  }

  /** Buys $550 of credit for $500. */
  async buyBundle(): Promise<CustomerCharge> {
    const { customer_account: account } = await this.client.getMe();
    const bundle = { customer_id: account.id, amount: BUNDLE_PRICE, currency: 'usd', obs: 'bundle credit' };
    return this.moveMoney(this.http.post('api/v1/customer/billing/buy-bundle', bundle));
  }

  private async moveMoney<T>(request: Promise<T>): Promise<T> {
    try {
      return await request;
    } finally {
      // Also after a failure: the request may have arrived.
      this.queries.invalidate(...MONEY);
    }
  }
}

/** Completes the payment methods of the items, which have only an id. */
export function withPaymentMethods(
  items: readonly BillingHistoryItem[],
  methods: readonly PaymentMethod[],
): CompleteHistoryItem[] {
  return items.map((item) => ({
    ...item,
    payment_method: methods.find(({ id }) => id === item.payment_method?.id),
  }));
}

function refundType({ refunded, details }: BillingHistoryItem): BillingHistoryItem['refund_type'] {
  if (refunded) return '(Refunded)';
  return details.some(({ debit_type }) => debit_type === 'refund') ? '(Partially Refunded)' : undefined;
}
