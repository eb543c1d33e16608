import type { Employee, EmployeeCreditBalance } from '../employee';
import { employeeRows, searchEmployees, sortEmployees } from './employee-rows';

const employee = (id: number, first: string | null, last: string | null, email: string): Employee => ({
  id,
  employee_customer_id: 100 + id,
  source_user_first_name: first,
  source_user_last_name: last,
  source_user_email: email,
  inactivated_at: null,
});

const balance = (id: number, sent: number, used: number, cancelled: number): EmployeeCreditBalance => ({
  customer: { id: 100 + id },
  lifetime_amount_sent: sent,
  lifetime_amount_used: used,
  lifetime_amount_cancelled: cancelled,
  transfers: [],
});

const rows = employeeRows(
  [
    employee(1, 'Joan', 'Pike', 'pike@example.com'),
    employee(2, null, 'Berg', 'jonas@example.com'),
    employee(3, null, null, 'desk@example.com'),
  ],
  [balance(2, 100_000, 3000, 2000), balance(1, 120_000, 0, 0)],
);
const ids = (shown: readonly { id: number }[]) => shown.map(({ id }) => id);

it('names each employee as far as known, with their own balance or none', () => {
  expect(
    rows.map((row) => [row.Employee.value, row['Credit Balance'].value, row['Credit Used'].value]),
  ).toEqual([
    ['Joan Pike', '$1,200', '$0'],
    ['Berg', '$950', '$30'],
    ['desk@example.com', '$0', '$0'],
  ]);
});

it.each([
  ['j', [1, 2, 3]],
  ['JO ', [1, 2]],
  ['$9', []],
])('finds for "%s" the employees %j', (search, found) => {
  expect(ids(searchEmployees(rows, search))).toEqual(found);
});

it('sorts money by its cents', () => {
  expect(ids(sortEmployees(rows, { active: 'Credit Balance', direction: 'asc' }))).toEqual([3, 2, 1]);
});
