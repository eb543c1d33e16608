/** Money that the customer added for one pro of a job. */
export interface Tip {
  /** In cents. */
  amount: number;
  /** The pro's share of the job. */
  homekeeper_job_id: number;
  category: 'tip' | 'parking_reimbursement';
  /** "pending" while it can be changed. */
  status: string;
}
