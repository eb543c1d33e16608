import type { ConciergeItem, SupportTicket } from '~/models/concierge-item';
import type { ConciergeItemFilter } from './concierge-api-service';

export const CONCIERGE_TASK = 'support.concierge_task';

/** Filters of `getConciergeItems` for each kind of list. */
export const ACTIONS: ConciergeItemFilter = { concierge_item_type_key: ['concierge_task'] };
export const UPSELLS: ConciergeItemFilter = {
  concierge_item_type_key: ['early_checkin', 'late_checkout', 'midstay_cleaning'],
};
export const SUPPORT_REQUESTS: ConciergeItemFilter = {
  not_concierge_item_type_key: [
    'concierge_task',
    'midstay_cleaning',
    'late_checkout',
    'early_checkin',
    'ai_agent_task',
  ],
};

/** Undefined for disputes and items of text blocks. */
export function ticketOf(item: ConciergeItem | undefined): SupportTicket | undefined {
  const value = item?.components?.[0]?.value;
  return value && typeof value === 'object' && 'status' in value ? value : undefined;
}

const STATUS_ICONS = new Map([
  ['waiting_on_vesk', 'assets/img/yellow-pending.svg'],
  ['waiting_on_customer', 'assets/img/yellow-alert.svg'],
  ['completed', 'assets/img/checkmark.svg'],
  ['closed', 'assets/img/checkmark.svg'],
]);

export const getStatusIcon = (status = ''): string | undefined => STATUS_ICONS.get(status);

/** The promised time until an answer, in English. */
export function getReplyTime(type?: string | null): string {
  if (type === 'support.other' || type === 'support.job_issue') return '2 business days';
  return type === 'support.billing' ? '4 business hours' : '2 business hours';
}

/** For the files of requests and replies: `attachmentService.addAttachment(ATTACHMENT_FOLDER)`. */
export const ATTACHMENT_FOLDER = 'concierge-attachments';
