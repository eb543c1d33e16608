import type { SelectItem } from './select-item';

/** A request to the concierge: a question, a task, a dispute, something that a guest would like to add to the stay … */
export interface ConciergeItem {
  id: number;
  uuid?: string;
  state?: string;
  /** Category and kind: "support.other", "upsell.early_checkin". */
  type: string;
  created_by?: string;
  /** The property that the item is about, if there is one. */
  address_id?: number | null;
  /** Whether the lists of open items leave this item out. */
  is_marked_done?: boolean;
  /** ISO date-time. */
  created_at: string;
  header_text: string | null;
  metadata: {
    /** Where comments are posted to. */
    support_ticket_id?: number;
    /** What the page that made the item has added, such as the job of a job issue. */
    custom?: { job_id?: number | null; job_datetime?: string; privateJob?: boolean };
    /** `scheduled` is only set in a task's action plan: "Immediate", "immediate" or a date. */
    request_data?: { subject: string; body: string; scheduled?: string };
    /** The item's dispute, and the pro's share of the job that the dispute is about. */
    customer_cleaning_dispute_id?: number;
    homekeeper_job_id?: number;
  };
  /** The first component tells how the request stands. */
  components?: ConciergeItemComponent[];
  /** Like `recent_comments`, only sent for an item that is read by its id. */
  agent_info?: { processing: boolean };
  /** Newest first. */
  recent_comments?: ConciergeComment[];
  attachments?: { file_url: string }[];
}

export interface SupportTicket {
  id: number;
  subject: string;
  /** "waiting_on_vesk", "waiting_on_customer", "completed" or "closed". */
  status: string;
  /** Oldest first. */
  comments?: ConciergeComment[];
  updated_at?: string;
  last_update_at: string;
}

export interface ConciergeComment {
  id: number;
  content: string | null;
  created_at: string;
  /** "customer", "Customer" or "CustomerMember" for the account's users, "AiTask" for the assistant, else staff. */
  user_type: string;
  user_first_name: string;
  user_last_name?: string | null;
  /** Full addresses, or keys in the upload bucket. */
  attachments?: string[];
}

export type ConciergeItemComponent = { id?: number } & (
  | { key?: 'support_ticket'; value: SupportTicket }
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
  data: {
    subject: string;
    body: string;
    attachments: string[];
    emails: string[];
    /** When a step of an action plan is to be done: "Immediate" or a date. */
    scheduled?: string;
    /** What a chat is about. */
    metadata?: object;
  };
  metadata?: object;
}

export interface NewTicketComment {
  support_ticket_id: number;
  content: string;
  attachments: string[];
}

export interface ConciergeItemAction {
  /** Only in the answer to a dispute. */
  concierge_item_id?: number;
  action_name: string;
  params?: object;
}

/** A step of a task's action plan. */
export interface ConciergeActionSuggestion {
  title: string;
  description: string;
  scheduled: string;
}

/** A standing instruction for the concierge, in plain words. */
export interface ConciergeRule {
  id: number;
  description: string;
}

export interface ConciergeSuggestion {
  id: number;
  description: string;
}
