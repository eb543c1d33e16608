import type { NotificationTarget } from './shared/notification-target';

/** An entry of the notification list. */
export interface Notification {
  id: number;
  /** The property concerned. */
  address_id: number | null;
  /** May hold line breaks. */
  title: string;
  /** The kind of notification, such as "customer.chat.message_received". */
  template_key: string;
  is_read: boolean;
  created_at: string;
  page_data: NotificationTarget;
}
