import { kind } from '../store.ts';

/** Money for one pro of a job, on top of the price. `money/tips.ts` writes it, together with the ledger. */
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
