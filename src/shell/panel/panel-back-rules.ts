import type { PanelEntry } from './panel-entry';

/** The routes of pages that offer no way back in the panel. */
const WITHOUT_BACK = new Set([
  'getting-started',
  'onboarding',
  'active-integrations',
  'billing-history',
  'more/billing-history',
  'employer-edit-employee',
  'to-dos',
  'overview/report-settings/:dashboard_customer_report_id',
  'concierge',
  'schedule-list',
  'pro-added',
  'property-options',
  'access-notes',
]);

/** Pages that offer no way back if their opener has passed this value. */
const WITHOUT_BACK_WHEN: { routes: string[]; name: string; value: unknown }[] = [
  { name: 'cameFromEditItem', value: true, routes: ['item-details', 'item-details/:itemId'] },
  {
    name: 'cameFromAddIntegration',
    value: true,
    routes: ['automatic-booking-property', 'automatic-booking-property/:addressId'],
  },
];

/** The back arrow of some pages skips the pages in between, and leads to the nearest of these routes. */
const JOB_BACK = ['reservation', 'summary-of-day', 'notification-center', 'task', 'schedule-list'];
const BACK_TO: Record<string, string[]> = {
  card: ['to-dos'],
  job: JOB_BACK,
  'job/:addressId/:jobId': JOB_BACK,
};

export function canGoBack(stack: readonly PanelEntry[]): boolean {
  const top = stack.at(-1);
  if (!top || stack.length < 2) return false;
  const route = routeOf(top);
  const hidden = WITHOUT_BACK_WHEN.some(
    ({ routes, name, value }) => routes.includes(route) && top.params.get(name) === value,
  );
  return !hidden && !WITHOUT_BACK.has(route);
}

/** The stack after a press on the back arrow. */
export function stackAfterBack(stack: readonly PanelEntry[]): PanelEntry[] {
  const below = stack.slice(0, -1);
  const targets = BACK_TO[routeOf(stack.at(-1))] ?? [];
  const target = below.findLastIndex((entry) => targets.includes(routeOf(entry)));
  return target < 0 ? below : below.slice(0, target + 1);
}

function routeOf(entry?: PanelEntry): string {
  return entry?.found.route.path ?? '';
}
