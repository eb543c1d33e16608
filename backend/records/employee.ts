import { kind } from '../store.ts';

/** Somebody on an employer's staff. The names and the email are the employer's own notes, as entered or synced. */
export interface Employee {
  /** The person's own account, which gets the credit. */
  employee_customer_id: number;
  /** Who they are there, whatever email they sign in with by now. */
  user_id: number;
  /** Nobody had come in to that account when it became theirs. */
  was_invited: boolean;
  source_user_first_name: string | null;
  source_user_last_name: string | null;
  source_user_email: string;
  inactivated_at: string | null;
}

export const employees = kind<Employee>('employee');

/** What credit is sent out of. The account manager sets it up. */
export interface Campaign {
  name: string;
  frequency: string;
  description: string;
}

export const campaigns = kind<Campaign>('employee-campaign');

/** One sending of credit, in cents. What is left of it stands in the employee's ledger only. */
export interface Transfer {
  employee_id: number;
  campaign_id: number;
  /** In the employee's account. */
  credit_id: number;
  amount_sent: number;
  amount_cancelled: number;
  sent_at: string;
}

export const transfers = kind<Transfer>('employee-transfer');
