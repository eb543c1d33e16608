/** A person on the employer's staff. An HR system may leave a name out. */
export interface Employee {
  id: number;
  /** The id of the person's own account, which gets the credit. The balances refer to it. */
  employee_customer_id: number;
  source_user_first_name: string | null;
  source_user_last_name: string | null;
  source_user_email: string | null;
  inactivated_at: string | null;
  /**
   * Set if a customer had the e-mail address before the employee was added. If it changes, only the employer knows
   * whether the person is the same.
   */
  is_customers_email?: boolean;
}

/** An employee as the application sends them. */
export interface EmployeeDetails {
  first_name: string;
  last_name: string;
  email: string;
  /** Whether a new e-mail address is the same person's. If not, another person gets what is left of the credit. */
  is_same_person?: boolean | null;
}

export interface EmployeeCampaign {
  id: number;
  name: string;
  frequency: string;
  description: string;
}

/** A single transfer of credit, in cents. */
export interface EmployeeCreditTransfer {
  credit_id: number;
  amount_sent: number;
  amount_used: number;
  amount_cancelled: number;
  sent_at: string;
}

/** All credit that an employee was sent, in cents. */
export interface EmployeeCreditBalance {
  customer: { id: number };
  lifetime_amount_sent: number;
  lifetime_amount_used: number;
  lifetime_amount_cancelled: number;
  transfers: EmployeeCreditTransfer[];
}

/** The names that are known, else the e-mail address, else nothing. */
export function employeeName(employee: Employee): string {
  const names = [employee.source_user_first_name, employee.source_user_last_name].filter(Boolean);
  return names.join(' ') || (employee.source_user_email ?? '');
}

export function creditLeft(balance: EmployeeCreditBalance | undefined): number {
  if (!balance) return 0;
  return balance.lifetime_amount_sent - balance.lifetime_amount_used - balance.lifetime_amount_cancelled;
}

export function remainderOf(transfer: EmployeeCreditTransfer): number {
  return transfer.amount_sent - transfer.amount_used - transfer.amount_cancelled;
}

export function balanceOf(
  employee: Employee,
  balances: readonly EmployeeCreditBalance[],
): EmployeeCreditBalance | undefined {
  return balances.find(({ customer }) => customer.id === employee.employee_customer_id);
}
