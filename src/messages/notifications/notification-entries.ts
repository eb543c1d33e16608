import type { Notification } from '../notification';

/** A row of the list. */
export interface NotificationEntry extends Notification {
  /** The notifications of the same conversation that follow it directly. */
  groupedMessagesArray: Notification[];
}

const DISPUTE_KEYS = ['counter_proposal', 'opened', 'won', 'lost'].map(
  (step) => `dispute.cleaning.customer.${step}`,
);

/** Whether to open the dispute, whatever the notification's target says. */
export const isAboutDispute = ({ template_key }: Notification): boolean =>
  DISPUTE_KEYS.includes(template_key);

const roomOf = ({ page_data }: Notification) => page_data.data?.chat_room_key;

/** Folds each run of notifications of one conversation into its first. */
export function groupMessages(notifications: readonly Notification[]): NotificationEntry[] {
  const entries: NotificationEntry[] = [];
  for (const notification of notifications) {
    const head = entries.at(-1);
    if (head && roomOf(head) && roomOf(head) === roomOf(notification))
      head.groupedMessagesArray.push(notification);
    else entries.push({ ...notification, groupedMessagesArray: [] });
  }
  return entries;
}

/** The entries with `search` in their title that open the page `pageName`, or any page if `pageName` is empty. */
export function shownEntries(
  entries: readonly NotificationEntry[],
  pageName: string,
  search: string,
): NotificationEntry[] {
  const text = search.toLowerCase();
  return entries.filter(
    ({ title, page_data }) =>
      title && title.toLowerCase().includes(text) && (!pageName || page_data.name === pageName),
  );
}
