import { formatDateTime } from '~/core/format/parse-date-time-pipe';
import type { ConciergeComment, ConciergeItem } from '~/models/concierge-item';
import type { ConciergeItemFilter } from '../shared/concierge-api-service';
import { ACTIONS, CONCIERGE_TASK, SUPPORT_REQUESTS, UPSELLS } from '../shared/tickets';

const TITLES = new Map([
  ['support.other', 'Other Question'],
  ['support.how_to', 'How to Use VESK'],
  ['support.job_issue', 'Job Issue'],
  ['support.billing', 'Billing Issue'],
  ['support.developer', 'Developer Question'],
  ['support.integration', 'Marked Completed'],
  [CONCIERGE_TASK, 'Concierge Action'],
]);

export const titleOfType = (type = ''): string => TITLES.get(type) ?? '';

/** The list to which items of this type belong. */
export function listOf(type?: string | null): ConciergeItemFilter {
  if (type?.startsWith('upsell.')) return UPSELLS;
  return type === CONCIERGE_TASK ? ACTIONS : SUPPORT_REQUESTS;
}

export const isDispute = ({ type }: ConciergeItem): boolean => type.includes('dispute');

export const isOwn = ({ user_type }: ConciergeComment): boolean =>
  ['Customer', 'customer'].includes(user_type);

/** Turns "waiting_on_customer" into "Waiting on customer". In English. */
export function statusLabel(status: string): string {
  const words = status.replace(/[\s_]+/g, ' ').trim();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/** Day and time by the device's clock. */
export const localMoment = (moment: string): string =>
  `${formatDateTime(moment, 'MMM d', 'local')} ${formatDateTime(moment, 'h:mma', 'local')}`;
