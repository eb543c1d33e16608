import type { PlanSubscription } from '~/models/plan-subscription';

export type PlanTerms = PlanSubscription['plan'];

/** The plan in force, and the one that was chosen for the next cycle. A lone one is in force whatever it says. */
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

/** What so many properties cost in one period of a plan; `each` and `total` are cents. */
export function planCost(plan: PlanTerms | undefined, properties: number) {
  const terms = plan?.debit_strategies?.debit_by_address;
  const free = terms?.number_of_free_addresses ?? 0;
  const each = terms?.amount_by_address ?? 0;
  const paid = Math.max(0, properties - free);
  return { free, paid, each, total: each * paid };
}
