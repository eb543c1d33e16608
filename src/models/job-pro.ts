/** A pro who is on a job. */
export interface JobPro {
  id: number;
  name: string;
  /** The pro's name in headers. */
  text?: string;
  first_name: string;
  last_name: string;
  /** The id of the pro's share of the job. */
  homekeeper_job_id: number;
  main_team_id?: number | null;
  /** Null for a pro of the platform. */
  phone: string | null;
  masked_phone_number: string | null;
}

/** The pros of a card, and whether the customer may call them now. */
export interface ContactData {
  homekeepers: (JobPro & { show_contact_buttons: boolean })[];
}
