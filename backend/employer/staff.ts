import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { sendMail } from '../outside/mails.ts';
import {
  accounts,
  createAccount,
  fullName,
  ownerOf,
  users,
  worksForAnother,
  type User,
} from '../records/account.ts';
import { employees, type Employee } from '../records/employee.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { issueToken } from '../tokens.ts';

export interface Person {
  /** An HR system may leave a name out. */
  first_name: string | null;
  last_name: string | null;
  email: string;
}

/** The mail to somebody new has a link to the application. */
type Inviting = Pick<BackEnd, 'store'> & { address?: string };

const taken = (): never => fail(422, 'An employee with this email already exists.');

const isActive = (employee: Employee) => !employee.inactivated_at;

const hasEmail = (employee: Employee, email: string) =>
  employee.source_user_email.toLowerCase() === email.toLowerCase();

const sourceFields = ({ first_name, last_name, email }: Person) => ({
  source_user_first_name: first_name,
  source_user_last_name: last_name,
  source_user_email: email,
});

const userOf = (store: Store, email: string): Stored<User> | undefined =>
  store.find(users, email.toLowerCase());

/** Why credit for this email would not reach the employee; undefined when it would. */
export function whyNotTheirOwn(store: Store, employer: number, email: string): string | undefined {
  const user = userOf(store, email);
  const isYours = user?.account_id === employer;
  if (!user || !(isYours || worksForAnother(store, user))) return undefined;
  const owner = isYours ? 'your company' : 'another company';
  return `This email signs in to ${owner}'s account. Please enter the employee's own.`;
}

/** The records that stand for this email: by its account first, then by what the employer has noted. */
export function recordsOf(store: Store, employer: number, email: string): Stored<Employee>[] {
  const staff = store.list(employees, employer);
  const account = userOf(store, email)?.account_id;
  return [
    ...staff.filter((employee) => employee.employee_customer_id === account),
    ...staff.filter((employee) => hasEmail(employee, email)),
  ];
}

/**
 * Credit goes to the account that the email signs in to; who has none gets one, or that which a pro has entered for
 * them, and a mail to choose its password.
 * Employees who were removed come back with their transfers, but not by an email that was only noted on somebody else's record.
 */
export function addEmployee(backEnd: Inviting, employer: number, person: Person): Stored<Employee> {
  const { store } = backEnd;
  return store.transaction(() => {
    const refusal = whyNotTheirOwn(store, employer, person.email);
    if (refusal) fail(422, refusal);
    const known = recordsOf(store, employer, person.email);
    if (known.some(isActive)) taken();
    const user = userOf(store, person.email);
    const account = user && !user.is_unclaimed ? user.account_id : invite(backEnd, employer, person);
    const former = known.find(
      ({ employee_customer_id: own }) => own === account || !store.get(accounts, platform, own),
    );
    const employee = { employee_customer_id: account, ...sourceFields(person), inactivated_at: null };
    return (
      (former && store.update(employees, employer, former.id, employee)) ??
      store.create(employees, employer, employee)
    );
  });
}

function invite(
  { store, address = '' }: Inviting,
  employer: number,
  { first_name, last_name, email }: Person,
): number {
  const newcomer = { first_name: first_name ?? '', last_name: last_name ?? '', email, password: null };
  const user = userOf(store, email) ?? createAccount(store, newcomer);
  const company = companyName(store, employer);
  sendMail(
    store,
    email,
    `${company} gives you credit for your home`,
    `Hello ${fullName(user)},\n\n` +
      `Choose a password to use it: ${address}/password-recovery/${issueToken(store, 'password', user)}\n\n` +
      `The link works once, within a day. "Forgot password?" on the sign-in page sends a new one.`,
  );
  return user.account_id;
}

/** As its employees read it. */
export const companyName = (store: Store, employer: number): string =>
  store.get(accounts, platform, employer)?.account_name || fullName(ownerOf(store, employer));

/** The employee's own account, with its name and sign-in, stays as it is. */
export function editEmployee(store: Store, employer: number, id: number, person: Person) {
  const others = store.list(employees, employer).filter((other) => other.id !== id && isActive(other));
  if (person.email && others.some((other) => hasEmail(other, person.email))) taken();
  return store.update(employees, employer, id, sourceFields(person));
}

/** Credit that was sent stays with the person. */
export function removeEmployee(store: Store, employer: number, id: number): void {
  store.update(employees, employer, id, ({ inactivated_at }) => ({
    inactivated_at: inactivated_at ?? now(),
  }));
}
