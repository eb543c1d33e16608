/** A pro as one of those on a job. */
export interface JobPro {
  id: number;
  name: string;
  /** What headers call them. */
  text?: string;
  first_name: string;
  last_name: string;
  /** Of their share of the job. */
  homekeeper_job_id: number;
  main_team_id?: number | null;
  /** Only of the account's own pros. */
  phone?: string | null;
  masked_phone_number?: string | null;
}
