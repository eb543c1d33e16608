import { kind } from '../store.ts';

/** A member of an employer's staff. Names and e-mail address are the employer's notes, entered by hand or synced. */
export interface Employee {
  /** The employee's own account, which gets the credit. */
  employee_customer_id: number;
  /** The employee's user in that account, whatever e-mail address they use by now. */
  user_id: number;
  /** Whether the account was made for the employee: nobody had signed in to it before. */
  was_invited: boolean;
  source_user_first_name: string | null;
  source_user_last_name: string | null;
  source_user_email: string;
  inactivated_at: string | null;
}

export const employees = kind<Employee>('employee');

/** A budget for sending credit. The account manager sets it up. */
export interface Campaign {
  name: string;
  frequency: string;
  description: string;
}

export const campaigns = kind<Campaign>('employee-campaign');

/** Credit sent to an employee, in cents. Only their ledger knows how much is left. */
export interface Transfer {
  employee_id: number;
  campaign_id: number;
  /** The credit in the employee's account. */
  credit_id: number;
  amount_sent: number;
  amount_cancelled: number;
  sent_at: string;
}

export const transfers = kind<Transfer>('employee-transfer');
