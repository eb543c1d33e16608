import type { BackEnd } from '../http.ts';
import { kind } from '../store.ts';

export interface Notification {
  /** The property that it is about. Group managers get none that is about the account as a whole. */
  address_id: number | null;
  title: string;
  template_key: string;
  is_read: boolean;
  created_at: string;
  /** Where a press on it leads. */
  page_data: { name: string; data: Record<string, unknown> };
}

export const notifications = kind<Notification>('notification');

/** Puts a notification on the account's list and lets its open pages know. */
export function notify(
  { store, events }: BackEnd,
  account: number,
  { address_id, title, template_key, page_data }: Omit<Notification, 'is_read' | 'created_at'>,
): void {
  const created_at = new Date().toISOString();
  const { id } = store.create(notifications, account, {
    address_id,
    title,
    template_key,
    page_data,
    is_read: false,
    created_at,
  });
  events.publish(account, 'notification.received', { id }, address_id);
}

/** Numbers that the account has for texting with its pros and its guests. */
export interface SmartNumber {
  number_type: 'homekeeper' | 'guest';
  phone_number: string;
}

export const smartNumbers = kind<SmartNumber>('smart-number');
