/** An action that the AI proposes inside a conversation. */
export interface ChatSuggestion {
  id: number;
  /** "send_chat_room_message", "cancel_booking" or "reschedule_booking". Others may come. */
  name: string;
  /** "waiting" while it is offered. */
  status: string;
  data: {
    /** The drafted reply. */
    message?: string | null;
    booking_id?: number;
    /** "yyyy-MM-dd". */
    new_date?: string | null;
    /** "HH:mm". */
    new_start_time?: string | null;
    homekeeper_id?: number | null;
  };
}
