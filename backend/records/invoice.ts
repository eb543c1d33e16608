import { kind } from '../store.ts';

/** A pro's bill. */
export interface Invoice {
  address_id: number;
  /** The job that it is for, if the pro has named one. */
  job_id: number | null;
  uuid: string;
  state: 'active';
  /** In cents, like every amount. */
  amount: number;
  amount_due: number;
  full_paid: boolean;
  created_at: string;
  note: string | null;
  team_id: number;
  homekeeper_data: {
    id: number;
    name: string;
    first_name: string;
    email: string | null;
    phone: string | null;
  };
}

export const invoices = kind<Invoice>('invoice');
