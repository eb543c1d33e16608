const PAID = { vesk_plus: 'VESK+', standard: 'Standard', advanced: 'Advanced' };
const TERMS = [
  'yearly_subscription_not_trial',
  'yearly_subscription_trial',
  'monthly_subscription_not_trial',
  'monthly_subscription_trial',
];

const NAMES = new Map([
  ['flex', 'Flex'],
  ['standard_yearly', 'Standard'],
  ['standard_monthly', 'Standard'],
  ['free_tier_yearly_subscription_not_trial', 'Free'],
  ...Object.entries(PAID).flatMap(([plan, name]) => TERMS.map((term) => [`${plan}_${term}`, name] as const)),
]);

/** The name of the plan with this key. A plan made for one account is "custom", however its key begins. */
export function getSubscriptionType(key: string): string {
  return NAMES.get(key) ?? 'custom';
}
