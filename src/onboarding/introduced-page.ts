/** As the account keeps them. The last two are steps of getting started. */
export const INTRODUCED_PAGES = [
  'schedule',
  'messages',
  'bills',
  'restocking',
  'maintenance',
  'assets',
  'checklists',
  'upsells',
  'pros',
  'messageAutomation',
  'upsell',
] as const;

export type IntroducedPage = (typeof INTRODUCED_PAGES)[number];
