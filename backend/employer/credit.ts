import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { checkCents } from '../money/charging.ts';
import { addCredit, balanceOf, book, creditsLeft, sourcesOf } from '../money/ledger.ts';
import { giveBack } from '../money/paying.ts';
import { withdrawUnused } from '../money/refunds.ts';
import { credits } from '../records/credit.ts';
import { campaigns, employees, transfers, type Employee, type Transfer } from '../records/employee.ts';
import type { Store, Stored } from '../store.ts';
import { companyName, removeEmployee } from './staff.ts';

interface Sending {
  campaign_id: number;
  /** The employee's own account. */
  customer_id: number;
  /** In cents. */
  amount: number;
}

/** Moves money from the company credit into an employee's account. No card is ever charged for it. */
export function sendCredit(backEnd: BackEnd, employer: number, sending: Sending): Stored<Transfer> {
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
    return transfer;
  });
}

/** Returns to the company credit what the employee has not spent of one transfer. */
export function takeCreditBack(
  backEnd: BackEnd,
  employer: number,
  { customer_id, credit_id }: { customer_id: number; credit_id: number },
): void {
  const { store } = backEnd;
  store.transaction(() => {
    const employee = employeeOf(store, employer, customer_id);
    const transfer =
      transfersTo(store, employer, employee).find((sent) => sent.credit_id === credit_id) ??
      fail(422, 'You have not sent this credit to this employee.');
    const amount = remainderOf(store, employee, transfer);
    if (!amount) fail(422, 'Nothing of this credit is left to remove.');

    withdrawUnused(store, customer_id, credit_id);
    store.update(transfers, employer, transfer.id, { amount_cancelled: transfer.amount_cancelled + amount });
    giveBack(backEnd, employer, { purpose: 'employee_credit', transfer_id: transfer.id, amount });
  });
}

/** Before an account is deleted: its employers get back what it has not spent, and can send it no more. */
export function leaveEmployers(backEnd: BackEnd, customer_id: number): void {
  const { store } = backEnd;
  for (const { owner: employer, ...employee } of store.everywhere(employees)) {
    if (employee.employee_customer_id !== customer_id) continue;
    for (const transfer of transfersTo(store, employer, employee)) {
      if (!remainderOf(store, employee, transfer)) continue;
      takeCreditBack(backEnd, employer, { customer_id, credit_id: transfer.credit_id });
    }
    removeEmployee(store, employer, employee.id);
  }
}

/** One for every employee, also for those who were sent nothing. */
export function creditBalances(store: Store, employer: number) {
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

/** A credit that was taken back whole is gone from the employee's ledger. */
const remainderOf = (store: Store, employee: Employee, transfer: Transfer): number =>
  store.get(credits, employee.employee_customer_id, transfer.credit_id)?.amount_left ?? 0;
