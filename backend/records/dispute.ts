import { kind } from '../store.ts';

/** The customer wants a part of a job's cost back from one of its pros. A concierge item shows its course. */
export interface Dispute {
  address_id: number;
  job_id: number;
  homekeeper_job_id: number;
  concierge_item_id: number;
  cashback_type: 'credit' | 'refund';
  /** As last proposed, by either side. */
  percentage: number;
  state: 'opened' | 'countered' | 'accepted' | 'rejected';
  /** What the customer got, in cents. */
  amount: number;
  /** What has happened, oldest first, as plain text. */
  steps: { headline: string; message: string }[];
}

export const disputes = kind<Dispute>('dispute');

export const isUnsettled = ({ state }: Dispute): boolean => state === 'opened' || state === 'countered';
