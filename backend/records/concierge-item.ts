import { kind } from '../store.ts';

/** The platform's one ticket: a support request, a dispute, a task. */
export interface ConciergeItem {
  /** Null when it is about the account as a whole. */
  address_id: number | null;
  /** The category, a dot and the type key: "support.job_issue". */
  type: string;
  header_text: string | null;
  created_by: string;
  created_at: string;
  is_marked_done: boolean;
  metadata: Record<string, unknown>;
  components: { id: number; key: string; value: unknown }[];
}

export const conciergeItems = kind<ConciergeItem>('concierge-item');
