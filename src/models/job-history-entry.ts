/** A past job. */
export interface JobHistoryEntry {
  cleaning_id: number | null;
  service: string;
  start_datetime_local: string;
  address_id: number;
  display_address: string;
  is_private: boolean;
  job_progress: string;
  /** "Completed", "Cancelled by you" … */
  status: string;
  /** The names of the pros. */
  homekeeper: string;
  homekeeper_jobs?: { homekeeper: { name: string } }[];
  /** The pro whose quote the customer had accepted. */
  potential_homekeeper?: { name?: string; status?: string } | null;
}
