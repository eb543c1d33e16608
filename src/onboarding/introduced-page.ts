/** The pages that introduce themselves, by the names the account keeps. The last two are flows of getting started. */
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
