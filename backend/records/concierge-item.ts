import { kind } from '../store.ts';

export type TicketStatus = 'waiting_on_vesk' | 'waiting_on_customer' | 'completed' | 'closed';

/** The conversation about an item. It has the item's id. */
export interface Ticket {
  subject: string;
  status: TicketStatus;
  /** The side that answers the customer. Once the staff has taken over, this doesn't change back. */
  handled_by: 'assistant' | 'staff';
  /** The status before the ticket was closed with its maintenance task. */
  before_closing?: TicketStatus | undefined;
}

/** What the customer asked for. */
export interface RequestData {
  subject: string;
  body: string;
  /** The addresses that get a copy of the staff's answers. */
  emails: string[];
  /** Storage keys or full addresses. */
  attachments: string[];
  /** When a task is to be done: "Immediate" or a date. */
  scheduled?: string | undefined;
  /** For a chat: its subject, such as a billing item. */
  metadata?: Record<string, unknown> | null | undefined;
}

/** A support request, a chat, a task, an upsell or a dispute. The functions in `concierge/` change it. */
export interface ConciergeItem {
  /** Null if the item is about the account as a whole. */
  address_id: number | null;
  /** The user who asked. They see the item whatever their groups are. */
  user_id?: number | undefined;
  /** The category, a dot and the type key: "support.job_issue". */
  type: string;
  header_text: string | null;
  created_by: string;
  created_at: string;
  updated_at: string;
  /** Whether the lists of open items leave this item out. */
  is_marked_done: boolean;
  /** Whether the assistant is writing an answer. */
  is_processing?: boolean;
  ticket?: Ticket;
  metadata: {
    request_data?: RequestData;
    custom?: Record<string, unknown>;
    issue_report_id?: number | undefined;
    customer_cleaning_dispute_id?: number;
    homekeeper_job_id?: number;
  };
  /** What the item shows besides its ticket. */
  components: { id: number; key: 'multiline_text'; value: { html: string }[] }[];
}

export const conciergeItems = kind<ConciergeItem>('concierge-item');

export const typeKeyOf = ({ type }: Pick<ConciergeItem, 'type'>): string => type.slice(type.indexOf('.') + 1);

/** Whether the item is a chat with the assistant. Only its user sees it, even after the staff took over. */
export const isChat = ({ type }: Pick<ConciergeItem, 'type'>): boolean =>
  type === 'support.other' || type === 'support.billing';

export interface TicketComment {
  concierge_item_id: number;
  content: string;
  /** Storage keys or full addresses. */
  attachments: string[];
  user_type: 'customer' | 'AiTask' | 'Admin';
  user_first_name: string;
  user_last_name: string | null;
  created_at: string;
}

export const ticketComments = kind<TicketComment>('ticket-comment');

/** A permanent instruction for the concierge, in plain words. */
export const conciergeRules = kind<{ description: string }>('concierge-rule');

export const conciergeSuggestions = kind<{ description: string; is_dismissed: boolean }>(
  'concierge-suggestion',
);
