/** What a notification leads to. */
export interface NotificationTarget {
  /** A page name in snake case, such as "invoice_page"; "no_page" leads nowhere. */
  name: string;
  data: {
    booking_id?: number;
    job_progress?: string;
    invoice_id?: number;
    address_id?: number;
    chat_room_key?: string;
    /** "concierge_customer" for a conversation with the concierge. */
    chat_room_type?: string;
    /** As it was shown. */
    notification?: { title?: string; body?: string };
  };
}
