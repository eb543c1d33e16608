import type { EmployeeCreditBalance } from '../../src/employer/employee.ts';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { checkCents } from '../money/charging.ts';
import { addCredit, balanceOf, book, creditsLeft, sourcesOf } from '../money/ledger.ts';
import { giveBack } from '../money/paying.ts';
import { withdrawUnused } from '../money/refunds.ts';
import { sendMail } from '../outside/mails.ts';
import { fullName, hasComeIn, ownerOf, type User } from '../records/account.ts';
import { credits } from '../records/credit.ts';
import { campaigns, employees, transfers, type Employee, type Transfer } from '../records/employee.ts';
import { notify } from '../records/notification.ts';
import { dollars } from '../records/price.ts';
import type { Store, Stored } from '../store.ts';
import { issueToken } from '../tokens.ts';
import { companyName, removeEmployee } from './staff.ts';

/** The server's address is for the link in the mail to a new employee. */
type Inviting = BackEnd & { address?: string };

interface Sending {
  campaign_id: number;
  /** The employee's own account. */
  customer_id: number;
  /** In cents. */
  amount: number;
}

/** Moves money from the company credit into an employee's account. Never charges a card. */
export function sendCredit(backEnd: Inviting, employer: number, sending: Sending): Stored<Transfer> {
  const { store } = backEnd;
  const { campaign_id, customer_id, amount } = sending;
  return store.transaction(() => {
    checkCents(amount);
    if (!store.get(campaigns, employer, campaign_id)) fail(422, 'This campaign does not exist.');
    const employee = employeeOf(store, employer, customer_id);
    if (employee.inactivated_at) fail(422, 'This employee has been removed.');
    if (amount > balanceOf(store, employer)) fail(422, 'This amount is more than your company credit.');

    const from = companyName(store, employer);
    const credit = addCredit(backEnd, customer_id, { amount, reason: 'employer_credit', from });
    const transfer = store.create(transfers, employer, {
      employee_id: employee.id,
      campaign_id,
      credit_id: credit.id,
      amount_sent: amount,
      amount_cancelled: 0,
      sent_at: now(),
    });
    const debit = {
      purpose: 'employee_credit',
      transfer_id: transfer.id,
      amount,
      created_at: now(),
    } as const;
    book(store, employer, debit, sourcesOf(creditsLeft(store, employer)));
    invite(backEnd, employer, customer_id);
    return transfer;
  });
}

/** Sends the invitation with each credit until the employee has signed in, since the earlier link may have expired. */
function invite({ store, address = '' }: Inviting, employer: number, customer_id: number): void {
  const user = ownerOf(store, customer_id);
  if (hasComeIn(user)) return;
  sendMail(
    store,
    user.email,
    `${companyName(store, employer)} gives you credit for your home`,
    `Hello ${fullName(user)},\n\n` +
      `Choose a password to use it: ${address}/password-recovery/${issueToken(store, 'password', user)}\n\n` +
      `The link works once, within a day. "Forgot password?" on the sign-in page sends a new one.`,
  );
}

/** Returns to the company credit what the employee hasn't spent of one transfer. Returns the amount in cents. */
export function takeCreditBack(
  backEnd: BackEnd,
  employer: number,
  { customer_id, credit_id }: { customer_id: number; credit_id: number },
): number {
  const { store } = backEnd;
  return store.transaction(() => {
    const employee = employeeOf(store, employer, customer_id);
    const transfer =
      transfersTo(store, employer, employee).find((sent) => sent.credit_id === credit_id) ??
      fail(422, 'You have not sent this credit to this employee.');
    const amount = remainderOf(store, employee, transfer);
    if (!amount) fail(422, 'Nothing of this credit is left to remove.');

    withdrawUnused(store, customer_id, credit_id);
    store.update(transfers, employer, transfer.id, { amount_cancelled: transfer.amount_cancelled + amount });
    return giveBack(backEnd, employer, { purpose: 'employee_credit', transfer_id: transfer.id, amount });
  });
}

/** Tells an employee that credit was taken back. `amount` is in cents. */
export function tellOfLoss(backEnd: BackEnd, employer: number, customer_id: number, amount: number): void {
  const { store } = backEnd;
  const isAllGone = balanceOf(store, customer_id) <= 0;
  notify(backEnd, customer_id, {
    address_id: null,
    title:
      `${companyName(store, employer)} took back ${dollars(amount)} of credit.` +
      (isAllGone ? ' Your card pays from now on.' : ''),
    template_key: 'customer.employer_credit_cancelled',
    page_data: { name: 'no_page', data: {} },
  });
}

/**
 * Moves unspent credit to another account, because the employee turned out to be another person. Finished work stays
 * paid.
 */
export function passOnCredit(
  backEnd: Inviting,
  employer: number,
  employee: Stored<Employee>,
  customer_id: number,
): void {
  const { store } = backEnd;
  const { employee_customer_id: former } = employee;
  let moved = 0;
  for (const transfer of transfersTo(store, employer, employee)) {
    const amount = remainderOf(store, employee, transfer);
    if (!amount) continue;
    moved += amount;
    withdrawUnused(store, former, transfer.credit_id);
    const gift = { amount, reason: 'employer_credit', from: companyName(store, employer) } as const;
    const { id: credit_id } = addCredit(backEnd, customer_id, gift);
    store.update(transfers, employer, transfer.id, { credit_id });
  }
  // If the other account already belongs to an employee of this employer, the two records become one.
  for (const record of store.list(employees, employer)) {
    if (record.employee_customer_id !== customer_id) continue;
    for (const { id } of transfersTo(store, employer, record))
      store.update(transfers, employer, id, { employee_id: employee.id });
    store.remove(employees, employer, record.id);
  }
  if (!moved) return;
  tellOfLoss(backEnd, employer, former, moved);
  invite(backEnd, employer, customer_id);
}

/**
 * Runs before an account, or one person of it, is deleted. Employers get back the unspent credit, and can send no
 * more.
 */
export function leaveEmployers(backEnd: BackEnd, customer_id: number, person?: Stored<User>): void {
  const { store } = backEnd;
  for (const { owner: employer, ...employee } of store.everywhere(employees)) {
    if (employee.employee_customer_id !== customer_id) continue;
    if (person && employee.user_id !== person.id) continue;
    let returned = 0;
    for (const transfer of transfersTo(store, employer, employee)) {
      if (!remainderOf(store, employee, transfer)) continue;
      returned += takeCreditBack(backEnd, employer, { customer_id, credit_id: transfer.credit_id });
    }
    // Tells the others in the account, who counted on this credit.
    if (person && returned) tellOfLoss(backEnd, employer, customer_id, returned);
    removeEmployee(store, employer, employee.id);
  }
}

/** Also lists employees who never got credit. */
export function creditBalances(store: Store, employer: number): EmployeeCreditBalance[] {
  const sentTo = Map.groupBy(store.list(transfers, employer), ({ employee_id }) => employee_id);
  return store.list(employees, employer).map((employee) => {
    const sent = (sentTo.get(employee.id) ?? []).map((transfer) => {
      const { credit_id, amount_sent, amount_cancelled, sent_at } = transfer;
      const amount_used = amount_sent - amount_cancelled - remainderOf(store, employee, transfer);
      return { credit_id, amount_sent, amount_used, amount_cancelled, sent_at };
    });
    const lifetime = (field: `amount_${'sent' | 'used' | 'cancelled'}`) =>
      sent.reduce((sum, transfer) => sum + transfer[field], 0);
    return {
      customer: { id: employee.employee_customer_id },
      lifetime_amount_sent: lifetime('amount_sent'),
      lifetime_amount_used: lifetime('amount_used'),
      lifetime_amount_cancelled: lifetime('amount_cancelled'),
      transfers: sent,
    };
  });
}

const employeeOf = (store: Store, employer: number, customer: number): Stored<Employee> =>
  store.list(employees, employer).find((employee) => employee.employee_customer_id === customer) ??
  fail(422, 'This person is not one of your employees.');

const transfersTo = (store: Store, employer: number, employee: Stored<Employee>): Stored<Transfer>[] =>
  store.list(transfers, employer).filter(({ employee_id }) => employee_id === employee.id);

/** The unspent part of a transfer. If all of it was taken back, the credit is gone. */
const remainderOf = (store: Store, employee: Employee, transfer: Transfer): number =>
  store.get(credits, employee.employee_customer_id, transfer.credit_id)?.amount_left ?? 0;
