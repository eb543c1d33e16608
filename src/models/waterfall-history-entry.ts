/** An event in a job request's search for a pro. */
export interface WaterfallHistoryEntry {
  /** A sentence, with the reason if the pro has declined. */
  text: string;
  /** "history" for a step whose details can be read. */
  type?: string;
  /** When the pro's turn will come. Added by `getFilteredWaterfallHistory`. */
  descriptionText?: string;
  data: {
    id?: number;
    unassigned_job_id?: number;
    /** "accepted", "contacted", "declined" and others. Without a type, the entry is plain information. */
    type?: string | null;
    show_at?: string | null;
    homekeeper_id?: number | null;
    happened?: boolean;
    hours_until_next_contact?: number | null;
    /** When the pro answered, or their turn ended otherwise. */
    resolved_at?: string | null;
    contacted_at?: string | null;
    declined_at?: string | null;
    accepted_at?: string | null;
    canceled_at?: string | null;
    cancellation_reason?: string | null;
    not_contacted_reason?: string | null;
    /** `getFilteredWaterfallHistory` adds this field and the next. */
    declined_show_at?: string | null;
    declined_reason?: string;
  };
}
