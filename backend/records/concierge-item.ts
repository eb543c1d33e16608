import { kind } from '../store.ts';

export type TicketStatus = 'waiting_on_vesk' | 'waiting_on_customer' | 'completed' | 'closed';

/** The conversation of an item. It goes by the item's id. */
export interface Ticket {
  subject: string;
  status: TicketStatus;
  /** Who answers the customer. Once it is the staff, it stays so. */
  handled_by: 'assistant' | 'staff';
  /** How it stood when it was closed together with its maintenance task. */
  before_closing?: TicketStatus | undefined;
}

/** What was asked for. */
export interface RequestData {
  subject: string;
  body: string;
  /** Who gets a copy of the staff's replies. */
  emails: string[];
  /** Storage keys or full addresses. */
  attachments: string[];
  /** Of a task: "Immediate" or a date. */
  scheduled?: string | undefined;
  /** What a chat is about, such as a billing item. */
  metadata?: Record<string, unknown> | null | undefined;
}

/** A support request, a chat, a task, an upsell or a dispute. The functions in `concierge/` change it. */
export interface ConciergeItem {
  /** Null when it is about the account as a whole. */
  address_id: number | null;
  /** The user who asked, and who sees it whatever their groups. */
  user_id?: number | undefined;
  /** The category, a dot and the type key: "support.job_issue". */
  type: string;
  header_text: string | null;
  created_by: string;
  created_at: string;
  updated_at: string;
  /** It is off the open lists. */
  is_marked_done: boolean;
  /** The assistant is working on an answer. */
  is_processing?: boolean;
  ticket?: Ticket;
  metadata: {
    request_data?: RequestData;
    custom?: Record<string, unknown>;
    issue_report_id?: number | undefined;
    customer_cleaning_dispute_id?: number;
    homekeeper_job_id?: number;
  };
  /** What it shows besides its ticket. */
  components: { id: number; key: string; value: unknown }[];
}

export const conciergeItems = kind<ConciergeItem>('concierge-item');

export const typeKeyOf = ({ type }: Pick<ConciergeItem, 'type'>): string => type.slice(type.indexOf('.') + 1);

/** A talk with the assistant. It is its user's own, also after the staff has taken it over. */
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

/** A standing instruction for the concierge, in plain words. */
export const conciergeRules = kind<{ description: string }>('concierge-rule');

export const conciergeSuggestions = kind<{ description: string; is_dismissed: boolean }>(
  'concierge-suggestion',
);
