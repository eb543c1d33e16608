/** What a notification opens. */
export interface NotificationTarget {
  /** A page name in snake case, such as "invoice_page"; "no_page" opens nothing. */
  name: string;
  data: {
    booking_id?: number;
    job_progress?: string;
    invoice_id?: number;
    address_id?: number;
    homekeeper_id?: number;
    guest_reservation_id?: number;
    workflow_id?: number;
    chat_room_key?: string;
    /** "concierge_customer" for a conversation with the concierge. */
    chat_room_type?: string;
    /** The request to the concierge that was answered. */
    concierge_item_id?: number;
    /** The notification as shown. */
    notification?: { title?: string; body?: string; template_key?: string };
  };
}

export const isFromConcierge = (data?: NotificationTarget['data']): boolean =>
  data?.chat_room_type === 'concierge_customer';
