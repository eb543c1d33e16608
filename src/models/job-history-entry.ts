/** A past job. */
export interface JobHistoryEntry {
  cleaning_id: number | null;
  service: string;
  start_datetime_local: string;
  address_id: number;
  display_address: string;
  is_private: boolean;
  job_progress: string;
  /** For people: "Completed", "Cancelled by you" … */
  status: string;
  /** The names of the pros. */
  homekeeper: string;
  homekeeper_jobs?: { homekeeper: { name: string } }[];
  /** A pro who was asked for. */
  potential_homekeeper?: { name?: string; status?: string } | null;
}
