/*
 * Shows the subscription plans, an account's running subscriptions and its subscription invoices,
 * and moves the account to a plan. Reading needs a sign-in, while subscribing needs an admin. What
 * was paid on an invoice is added up from the account's debits at each request.
 */
import { z } from 'zod';
import type {
  PlanSubscription,
  SubscriptionInvoice as ShownInvoice,
  SubscriptionPlanType,
} from '../../src/models/plan-subscription.ts';
import { body, text, type App } from '../http.ts';
import { total } from '../money/ledger.ts';
import { subscribe } from '../money/subscribing.ts';
import { addresses } from '../records/address.ts';
import { debits } from '../records/credit.ts';
import {
  planTypes,
  subscriptionInvoices,
  subscriptionOf,
  subscriptions,
  type Subscription,
} from '../records/subscription.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, signedInAsAdmin } from '../session.ts';
import type { Stored } from '../store.ts';

const path = '/api/v1/customer/subscription';

const view = ({ id, plan, state, next_charge_on }: Stored<Subscription>): PlanSubscription => ({
  id,
  plan,
  next_charge_on,
  is_activated_in_next_cycle: state === 'next',
});

export default function (app: App): void {
  app.get(`${path}/plan-types`, (c) => {
    signedIn(c);
    return c.json(planTypes satisfies SubscriptionPlanType[]);
  });

  app.get(`${path}/subscriptions`, (c) => {
    const session = signedIn(c);
    // Ended subscriptions are left out, but one in the state 'next' still counts as running, and
    // `view` flags it as starting with the next cycle.
    const running = session.list(subscriptions).filter(({ state }) => state !== 'ended');
    const customer_address_count = (): PlanSubscription['customer_address_count'] =>
      session.store.ids(addresses, session.account.id).length;
    return sendList(c, session, running, { view, includes: { customer_address_count } });
  });

  app.get(`${path}/subscription-invoices`, (c) => {
    const session = signedIn(c);
    // Gathered once and then split by invoice in `view`. A subscription debit without a credit_id
    // does not count as paid.
    const paid = session
      .list(debits)
      .filter(({ purpose, credit_id }) => purpose === 'subscription' && credit_id);
    // `toReversed` returns a copy, so the list that the session handed out keeps its order.
    return sendList(c, session, session.list(subscriptionInvoices).toReversed(), {
      view: ({ id, subscription_id, start_date, end_date, total_amount }): ShownInvoice => ({
        subscription: { id: subscription_id, plan: find(session, subscriptions, subscription_id).plan },
        start_date,
        end_date,
        total_amount,
        paid_amount: total(paid.filter((debit) => debit.subscription_invoice_id === id)),
      }),
    });
  });

  app.put('/api/v1/customer/subscriptions/subscribe', async (c) => {
    const { store, account } = signedInAsAdmin(c);
    // The body is read before `subscribe` is called, so invalid input changes nothing. The answer
    // below is read afresh from the store and thus shows the subscription after the change.
    subscribe(c.var, account.id, await body(c, z.object({ plan_type_key: text })));
    return c.json(view(subscriptionOf(store, account.id)));
  });
}
