import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import {
  accounts,
  createAccount,
  fullName,
  hasComeIn,
  ownerOf,
  users,
  worksForAnother,
  type User,
} from '../records/account.ts';
import { employees, type Employee } from '../records/employee.ts';
import { platform, type Store, type Stored } from '../store.ts';

export interface Person {
  /** Null if an HR system left the name out. */
  first_name: string | null;
  last_name: string | null;
  email: string;
}

const isActive = (employee: Employee) => !employee.inactivated_at;

const hasEmail = (employee: Employee, email: string) =>
  employee.source_user_email.toLowerCase() === email.toLowerCase();

export const sourceFields = ({ first_name, last_name, email }: Person) => ({
  source_user_first_name: first_name,
  source_user_last_name: last_name,
  source_user_email: email,
});

export const userOf = (store: Store, email: string): Stored<User> | undefined =>
  store.find(users, email.toLowerCase());

/** Why credit for this e-mail address would not reach the employee. Undefined if it would. */
export function whyNotTheirOwn(store: Store, employer: number, email: string): string | undefined {
  const user = userOf(store, email);
  const isYours = user?.account_id === employer;
  if (!user || !(isYours || worksForAnother(store, user))) return undefined;
  const owner = isYours ? 'your company' : 'another company';
  return `This email signs in to ${owner}'s account. Please enter the employee's own.`;
}

/** The employee records for this e-mail address: first by its account, then by the addresses that were noted. */
export function recordsOf(store: Store, employer: number, email: string): Stored<Employee>[] {
  const staff = store.list(employees, employer);
  const account = userOf(store, email)?.account_id;
  return [
    ...staff.filter((employee) => employee.employee_customer_id === account),
    ...staff.filter((employee) => hasEmail(employee, email)),
  ];
}

/** Lets the call fail if another employee has this e-mail address, or the account that signs in with it. */
export function checkFreeForStaff(store: Store, employer: number, email: string, except?: number): void {
  const others = recordsOf(store, employer, email).filter((other) => isActive(other) && other.id !== except);
  if (others.some((other) => hasEmail(other, email)))
    fail(422, 'An employee with this email already exists.');
  if (others.length)
    fail(
      422,
      'This email signs in to the account of one of your employees. Credit there is for everybody who uses it.',
    );
}

/**
 * The account of this e-mail address, which will get the credit. If there is none, it is made, and the person hears of
 * it with their first credit.
 */
export function accountFor(store: Store, employer: number, { first_name, last_name, email }: Person) {
  const refusal = whyNotTheirOwn(store, employer, email);
  if (refusal) fail(422, refusal);
  const name = { first_name: first_name ?? '', last_name: last_name ?? '' };
  const user =
    userOf(store, email) ?? createAccount(store, { ...name, email, password: null, is_invited: true });
  return { employee_customer_id: user.account_id, user_id: user.id, was_invited: !hasComeIn(user) };
}

/**
 * Adds an employee, or brings back a removed one with their transfers. Another person's record stays, even if it notes
 * this e-mail address.
 */
export function addEmployee(
  { store }: Pick<BackEnd, 'store'>,
  employer: number,
  person: Person,
): Stored<Employee> {
  return store.transaction(() => {
    checkFreeForStaff(store, employer, person.email);
    const known = recordsOf(store, employer, person.email);
    const account = accountFor(store, employer, person);
    const former = known.find(
      ({ employee_customer_id: own }) =>
        own === account.employee_customer_id || !store.get(accounts, platform, own),
    );
    const employee = { ...account, ...sourceFields(person), inactivated_at: null };
    return (
      (former && store.update(employees, employer, former.id, employee)) ??
      store.create(employees, employer, employee)
    );
  });
}

/** The name that employees read. */
export const companyName = (store: Store, employer: number): string =>
  store.get(accounts, platform, employer)?.account_name || fullName(ownerOf(store, employer));

/** Credit that was sent stays with the person. */
export function removeEmployee(store: Store, employer: number, id: number): void {
  store.update(employees, employer, id, ({ inactivated_at }) => ({
    inactivated_at: inactivated_at ?? now(),
  }));
}
