/** One event of a job request's search for a pro. */
export interface WaterfallHistoryEntry {
  /** For a declined request the sentence with the pro's reason. */
  text: string;
  data: {
    /** "accepted", "contacted", "declined" and others; without one it is plain information. */
    type?: string | null;
    show_at?: string | null;
    homekeeper_id?: number | null;
  };
}
