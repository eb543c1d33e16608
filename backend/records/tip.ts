import { kind } from '../store.ts';

/** Money for one pro of a job, on top of its price. `money/tips.ts` keeps it in step with the ledger. */
export interface Tip {
  address_id: number;
  job_id: number;
  /** The pro's share of the job. */
  homekeeper_job_id: number;
  category: 'tip' | 'parking_reimbursement';
  /** In cents. */
  amount: number;
  created_at: string;
}

export const tips = kind<Tip>('tip');
