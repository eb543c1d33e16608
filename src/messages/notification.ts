/** An entry of the notification list. */
export interface Notification {
  id: number;
  /** May hold line breaks. */
  title: string;
  /** The kind of notification, such as "customer.chat.message_received". */
  template_key: string;
  is_read: boolean;
  created_at: string;
  /** Where it leads: a page name in snake case ("no_page": nowhere) and what that page needs. */
  page_data: { name: string; data: Record<string, unknown> };
}
