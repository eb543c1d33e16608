import { kind } from '../store.ts';

/** The customer asks for a part of a job's cost back from one of its pros. A concierge item shows the steps. */
export interface Dispute {
  address_id: number;
  job_id: number;
  homekeeper_job_id: number;
  concierge_item_id: number;
  cashback_type: 'credit' | 'refund';
  /** The last proposal of either side. */
  percentage: number;
  state: 'opened' | 'countered' | 'accepted' | 'rejected';
  /** What the customer got back, in cents. */
  amount: number;
  /** The steps so far as plain text, the oldest first. */
  steps: { headline: string; message: string }[];
}

export const disputes = kind<Dispute>('dispute');

export const isUnsettled = ({ state }: Dispute): boolean => state === 'opened' || state === 'countered';
