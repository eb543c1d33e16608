import type { PlanSubscription } from '~/models/plan-subscription';

export type PlanTerms = PlanSubscription['plan'];

/** The present plan, and the one chosen for the next cycle. A single subscription is always the present one. */
export function filterSubscriptions(subscriptions: readonly PlanSubscription[]): {
  current?: PlanSubscription;
  next?: PlanSubscription;
} {
  if (subscriptions.length === 1) return { current: subscriptions[0] };
  return {
    current: subscriptions.findLast((subscription) => !subscription.is_activated_in_next_cycle),
    next: subscriptions.findLast((subscription) => subscription.is_activated_in_next_cycle),
  };
}

/** The price of a plan for one period; `each` and `total` are cents. */
export function planCost(plan: PlanTerms | undefined, properties: number) {
  const terms = plan?.debit_strategies?.debit_by_address;
  const free = terms?.number_of_free_addresses ?? 0;
  const each = terms?.amount_by_address ?? 0;
  const paid = Math.max(0, properties - free);
  return { free, paid, each, total: each * paid };
}
