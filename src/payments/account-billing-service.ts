import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { BillingBalance } from '~/models/billing-balance';
import type { BillingHistoryItem, RefundRequest } from '~/models/billing-history-item';
import type { CustomerCharge } from '~/models/customer-charge';
import type { JobBilling } from '~/models/job-billing';
import type { PaymentMethod } from '~/models/payment-method';

/** What the account has, has paid and gets back. */
@Injectable({ providedIn: 'root' })
export class AccountBillingService {
  private readonly http = inject(HttpClientService);
  private readonly client = inject(ClientService);

  getBillingData(): Promise<BillingBalance> {
    return this.http.get('api/v1/customer/billing/balance-history');
  }

  /** Of all properties, or of some. Each item gets its whole payment method out of the given ones. */
  async getBillingHistory(
    paymentMethods: readonly PaymentMethod[],
    propertyIds: readonly number[] = [],
  ): Promise<BillingHistoryItem[]> {
    const items = await this.http.get<BillingHistoryItem[]>(
      api`api/v1/customer/billing/history?${{ 'filters[address_ids]': propertyIds }}`,
    );
    return items.map((item) => ({
      ...item,
      refund_type: refundType(item),
      payment_method: paymentMethods.find(({ id }) => id === item.payment_method?.id),
    }));
  }

  getCustomerCharges(): Promise<CustomerCharge[]> {
    return this.http.get('api/v1/customer/charges');
  }

  async getCleaningBilling(jobId: number): Promise<JobBilling & { amountUsedSum: number }> {
    const billing = await this.http.get<JobBilling>(api`api/v1/customer/cleanings/${jobId}/billing/info`);
    const amounts = billing.details.map((detail) => detail.amount_used);
    return { ...billing, amountUsedSum: amounts.reduce((sum, amount) => sum + amount, 0) };
  }

  /** The credits that the account got for a job. */
  getBillingCredits(jobId: number): Promise<{ amount: number }[]> {
    return this.http.get(api`api/v1/customer/cleanings/${jobId}/billing/credits-added`);
  }

  async billingRefund(request: RefundRequest): Promise<void> {
    await this.http.post('api/v1/customer/billing/refund', request);
  }

  /** $550 of credit for $500. */
  async buyBundle(): Promise<void> {
    const { customer_account: account } = await this.client.getMe();
    const bundle = { customer_id: account.id, amount: 50_000, currency: 'usd', obs: 'bundle credit' };
    await this.http.post('api/v1/customer/billing/buy-bundle', bundle);
  }
}

function refundType({ refunded, details }: BillingHistoryItem): BillingHistoryItem['refund_type'] {
  if (refunded) return '(Refunded)';
  return details.some(({ debit_type }) => debit_type === 'refund') ? '(Partially Refunded)' : undefined;
}
