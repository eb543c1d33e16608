import type { BackEnd } from '../http.ts';
import { hasComeIn, ownerOf } from '../records/account.ts';
import { employees, type Employee } from '../records/employee.ts';
import type { Store, Stored } from '../store.ts';
import { passOnCredit } from './credit.ts';
import { accountFor, checkFreeForStaff, sourceFields, userOf, type Person } from './staff.ts';

/**
 * Whether the noted e-mail address belongs to a customer who was not invited. Only the employer knows whether they are
 * the employee.
 */
export const isCustomers = (store: Store, employee: Employee): boolean =>
  !employee.was_invited &&
  userOf(store, employee.source_user_email)?.account_id === employee.employee_customer_id;

/**
 * Until somebody has used the invitation, a new e-mail address means another person, who then gets the remaining
 * credit. Afterwards, or if the employer says that a customer is the same person, the address is only a note.
 */
export function editEmployee(
  backEnd: BackEnd,
  employer: number,
  employee: Stored<Employee>,
  { is_same_person, ...person }: Person & { is_same_person?: boolean | undefined },
): Stored<Employee> | undefined {
  const { store } = backEnd;
  const { id, employee_customer_id: before, inactivated_at } = employee;
  return store.transaction(() => {
    if (person.email) checkFreeForStaff(store, employer, person.email, id);
    const isNote =
      !person.email ||
      is_same_person ||
      inactivated_at ||
      (hasComeIn(ownerOf(store, before)) && !isCustomers(store, employee));
    const account = isNote ? undefined : accountFor(store, employer, person);
    if (account && account.employee_customer_id !== before)
      passOnCredit(backEnd, employer, employee, account.employee_customer_id);
    return store.update(employees, employer, id, { ...sourceFields(person), ...account });
  });
}
