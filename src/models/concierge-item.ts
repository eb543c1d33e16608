import type { SelectItem } from './select-item';

/** A request to the concierge: a question, a task, a dispute, something that a guest would like to add to the stay … */
export interface ConciergeItem {
  id: number;
  uuid?: string;
  state?: string;
  /** Category and kind: "support.other", "upsell.early_checkin". */
  type: string;
  created_by?: string;
  /** ISO date-time. */
  created_at: string;
  header_text: string | null;
  metadata: {
    /** `scheduled`, of a step of a task's action plan: "Immediate", "immediate" or a date. */
    request_data?: { subject: string; body: string; scheduled?: string };
    /** Of a dispute, and the pro's share that it is about. */
    customer_cleaning_dispute_id?: number;
    homekeeper_job_id?: number;
  };
  /** The first one tells how the request stands. */
  components?: ConciergeItemComponent[];
}

export type ConciergeItemComponent = { id?: number } & (
  | { key?: 'support_ticket'; value: { subject: string; status: string; last_update_at: string } }
  | { key: 'text'; value: string }
  | { key: 'multiline_text'; value: { html: string }[] }
  | { key: 'grouped_action_buttons'; value: { action: string; value: string }[] }
  | { key: 'input'; value: ConciergeInput }
  | { key: 'link'; value: { url: string; label: string } }
);

/** A question that an item asks. */
export interface ConciergeInput {
  /** "radio", "select", "checkbox", "text" or "number". */
  input_type: string;
  input_values?: SelectItem<unknown>[];
  /** The name of the action that takes the answer. */
  input_action: string;
  placeholder?: string;
}

export interface NewConciergeItem {
  type: string;
  data: { subject: string; body: string; attachments: string[]; emails: string[] };
  metadata?: object;
}

export interface ConciergeItemAction {
  /** Only in the answer to a dispute. */
  concierge_item_id?: number;
  action_name: string;
  params?: object;
}
