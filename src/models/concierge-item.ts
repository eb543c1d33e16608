/** The platform's one ticket: a support request, a dispute, a suggestion. */
export interface ConciergeItem {
  id: number;
  /** The category, a dot and the type key: "support.job_issue". */
  type: string;
  created_by: string;
  header_text: string | null;
  components: ConciergeItemComponent[];
  metadata: {
    support_ticket_id?: number;
    /** Of a dispute, and the pro's share that it is about. */
    customer_cleaning_dispute_id?: number;
    homekeeper_job_id?: number;
  } | null;
}

export interface ConciergeItemComponent {
  id: number;
  key: string;
  /** Its form goes by the key. */
  value: unknown;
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
