import { Injectable, inject } from '@angular/core';
import { DateTime } from 'luxon';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { AccountMetadata } from '~/core/session/account-metadata';
import type { PlanSubscription, SubscriptionInvoice, SubscriptionPlanType } from '~/models/plan-subscription';

/** The plan for which the account pays the platform. */
@Injectable({ providedIn: 'root' })
export class PlanSubscriptionService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly metadata = inject(AccountMetadata);

  /** The present plan, and the one that follows with the next billing cycle. */
  readonly subscriptions: QuerySource<PlanSubscription[]> = {
    key: ['subscription', 'list'],
    fetch: () => this.http.get('api/v1/customer/subscription/subscriptions?includes=customer_address_count'),
  };

  readonly subscriptionTypes: QuerySource<SubscriptionPlanType[]> = {
    key: ['subscription', 'types'],
    fetch: () => this.http.get('api/v1/customer/subscription/plan-types'),
  };

  readonly subscriptionInvoices: QuerySource<SubscriptionInvoice[]> = {
    key: ['subscription', 'invoices'],
    fetch: () => this.http.get('api/v1/customer/subscription/subscription-invoices'),
  };

  /** Whether the account has owed money for more than a day. */
  readonly hasNegativeBalance: QuerySource<boolean> = {
    key: ['billing', 'is-negative'],
    fetch: async () => {
      const since = await this.metadata.getValue('negative_balance_since');
      const start = DateTime.fromSQL(since?.replace(' UTC', '') ?? '', { zone: 'utc' });
      return start.isValid && -start.diffNow('days').days > 1;
    },
  };

  async changeSubscription(body: { plan_type_key?: string }): Promise<void> {
    await this.http.put('api/v1/customer/subscriptions/subscribe', body);
    // `me` says whether the account is suspended.
    this.queries.invalidate(...MONEY, ['me']);
  }

  /** How a change to this plan would affect the balance. */
  getSubscriptionChangePreview(planTypeKey: string): Promise<unknown> {
    return this.preview({ new_plan_type_key: planTypeKey });
  }

  /** Like `getSubscriptionChangePreview`, for the yearly plan and with the account's usage. */
  getSubscriptionPreview(): Promise<unknown> {
    return this.preview({ new_plan_type_key: 'customer_app_yearly_subscription_1', includes: 'usage' });
  }

  private preview(wish: Record<string, string>): Promise<unknown> {
    return this.http.get(api`api/v1/customer/subscription/preview-plan-change-balance?${wish}`);
  }
}

/** The only subscription, or else the last one that was chosen for the next billing cycle. */
export function getCurrentSubscription(all: readonly PlanSubscription[]): PlanSubscription | undefined {
  return all.length > 1 ? all.findLast((one) => one.is_activated_in_next_cycle) : all[0];
}
