import type { PlanSubscription } from '~/models/plan-subscription';
import { filterSubscriptions, planCost, type PlanTerms } from './plan-rules';

it.each([
  { later: [], current: undefined, next: undefined },
  { later: [true], current: 1, next: undefined },
  { later: [false, true, false], current: 3, next: 2 },
  { later: [true, true], current: undefined, next: 2 },
])(
  'of subscriptions that begin later $later, $current is in force and $next follows',
  ({ later, ...expected }) => {
    const { current, next } = filterSubscriptions(
      later.map((flag, index) => ({ id: index + 1, is_activated_in_next_cycle: flag }) as PlanSubscription),
    );
    expect({ current: current?.id, next: next?.id }).toEqual(expected);
  },
);

it.each([
  { terms: { number_of_free_addresses: 3, amount_by_address: 1000 }, properties: 2, paid: 0, total: 0 },
  { terms: { number_of_free_addresses: 3, amount_by_address: 1000 }, properties: 5, paid: 2, total: 2000 },
  { terms: { amount_by_address: 9360 }, properties: 2, paid: 2, total: 18_720 },
  { terms: undefined, properties: 4, paid: 4, total: 0 },
])('$properties properties cost $total cents at $terms', ({ terms, properties, ...expected }) => {
  expect(planCost({ debit_strategies: { debit_by_address: terms } } as PlanTerms, properties)).toMatchObject(
    expected,
  );
});
