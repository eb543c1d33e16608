import { formatCents } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import { sortRows, type TableSort } from '~/ui-kit/layout/table/table-sort';
import { creditLeft, type Employee, type EmployeeCreditBalance, employeeName } from '../employee';

export const COLUMNS = ['Employee', 'Email', 'Credit Balance', 'Credit Used', 'Status', 'last-column'];

interface Cell {
  value: string;
  cents?: number;
  oneLine?: boolean;
}

type Column = 'Employee' | 'Email' | 'Credit Balance' | 'Credit Used' | 'Status';

export type EmployeeRow = Record<Column, Cell> & { id: number };

const money = (cents: number): Cell => ({ value: formatCents(cents), cents });

/** The rows of the active employees, in their order. */
export function employeeRows(
  employees: readonly Employee[],
  balances: readonly EmployeeCreditBalance[],
): EmployeeRow[] {
  const balanceByCustomer = new Map(balances.map((balance) => [balance.customer.id, balance]));
  const active = { value: translate('Active') };
  return employees.map((employee) => {
    const balance = balanceByCustomer.get(employee.employee_customer_id);
    return {
      id: employee.id,
      Employee: { value: employeeName(employee) },
      Email: { value: employee.source_user_email ?? '', oneLine: true },
      'Credit Balance': money(creditLeft(balance)),
      'Credit Used': money(balance?.lifetime_amount_used ?? 0),
      Status: active,
    };
  });
}

/** Searches by name or e-mail address, from two characters on. */
export function searchEmployees(rows: readonly EmployeeRow[], search: string): readonly EmployeeRow[] {
  const text = search.trim().toLowerCase();
  if (text.length < 2) return rows;
  return rows.filter((row) =>
    [row.Employee, row.Email].some(({ value }) => value.toLowerCase().includes(text)),
  );
}

export function sortEmployees(rows: readonly EmployeeRow[], sort: TableSort): EmployeeRow[] {
  return sortRows(rows, sort, (row, column) => {
    const { cents, value } = row[column as Column];
    return cents ?? value;
  });
}
