const NAMES = {
  flex: 'Flex',
  free_tier: 'Free',
  vesk_plus: 'VESK+',
  standard: 'Standard',
  advanced: 'Advanced',
};

/** What people call the plan with this key, such as "standard_monthly_subscription_trial". */
export function getSubscriptionType(key: string): string {
  return Object.entries(NAMES).find(([beginning]) => key.startsWith(beginning))?.[1] ?? 'custom';
}
