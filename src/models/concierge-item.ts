/** A request to the concierge: a question, a task, something that a guest would like to add to the stay … */
export interface ConciergeItem {
  id: number;
  uuid: string;
  state: string;
  /** Category and kind: "support.other", "upsell.early_checkin". */
  type: string;
  /** ISO date-time. */
  created_at: string;
  header_text: string | null;
  metadata: { request_data?: { subject: string; body: string } };
  /** The first one tells how the request stands. */
  components?: { value: { subject: string; status: string; last_update_at: string } }[];
}
