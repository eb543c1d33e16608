import { now } from '../clock.ts';
import { fail, Failure, type BackEnd } from '../http.ts';
import { replaceOldWork } from '../jobs/handing-over.ts';
import type { Work } from '../jobs/new-jobs.ts';
import { pay, type Choice } from '../money/paying.ts';
import { sendMail } from '../outside/mails.ts';
import { fullName, ownerOf } from '../records/account.ts';
import { bookingOf } from '../records/booking.ts';
import { invoices, optionsOf, paymentTypes, type Invoice, type InvoiceItem } from '../records/invoice.ts';
import { sharesOf } from '../records/job-pro.ts';
import { findJob, isCancelled, jobs } from '../records/job.ts';
import { billCards, cardFor, paymentMethods } from '../records/payment-method.ts';
import { dollars } from '../records/price.ts';
import { isBlocked, type Pro } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import { serviceOf } from '../records/team-service.ts';
import { autopayLimit } from '../records/team-setting.ts';
import type { Store, Stored } from '../store.ts';
import { bookParts, creditsToUse, isByCard, paymentParts, type PaymentPart } from './payment-parts.ts';
import { addAgreedJob, writeBill } from './writing.ts';

type Bill = Stored<Invoice>;

const useOf = ({ id, items, homekeeper_data }: Bill) =>
  ({ purpose: 'bill', invoice_id: id, job_id: items[0].job_id, homekeeper_id: homekeeper_data.id }) as const;

function settle(store: Store, bill: Bill, amount_due: number, payment_type_id?: number): Bill {
  const change = { amount_due, full_paid: amount_due === 0, payment_type_id };
  for (const { id, invoice_id } of change.full_paid ? store.list(billCards, bill.account_id) : []) {
    if (invoice_id === bill.id) store.remove(billCards, bill.account_id, id);
  }
  return store.update(invoices, bill.account_id, bill.id, change) ?? bill;
}

export function refusePaid(bill: Bill): void {
  if (bill.full_paid) fail(422, 'This bill is already paid.');
}

const notAccepted = ({ homekeeper_data }: Bill): never =>
  fail(422, `${homekeeper_data.name} does not accept this payment method.`);

export function partsOfBill(store: Store, bill: Bill, choice: Choice): PaymentPart[] {
  refusePaid(bill);
  return paymentParts(store, bill.account_id, bill.amount_due, choice);
}

/** Pays the amount due with credit and a card. */
export function payBill(backEnd: BackEnd, bill: Bill, choice: Choice): Bill {
  const { store } = backEnd;
  const parts = partsOfBill(store, bill, choice);
  const takesCards = optionsOf(store, bill.team_id).some(({ name }) => name === 'Card');
  if (parts.some(isByCard) && !takesCards) notAccepted(bill);
  return store.transaction(() => {
    bookParts(backEnd, bill.account_id, parts, { ...useOf(bill), payment_method: choice.payment_method });
    return settle(store, bill, 0);
  });
}

/** Notes a payment outside the platform. No money moves here. */
export function markAsPaid({ store }: BackEnd, bill: Bill, payment_type_id: number): Bill {
  refusePaid(bill);
  const way = optionsOf(store, bill.team_id).find(({ name }) => paymentTypes[name] === payment_type_id);
  if (!way || way.name === 'Card') notAccepted(bill);
  return settle(store, bill, 0, payment_type_id);
}

/** Uses the account's credit with this pro for a new bill. */
export function coverWithProCredit(backEnd: BackEnd, bill: Bill, amount: number): Bill {
  const choice = { credits_to_use: [{ from_type: 'pro_credit', amount_to_use: amount }] };
  pay(backEnd, bill.account_id, { ...useOf(bill), amount, choice });
  return settle(backEnd.store, bill, bill.amount_due - amount);
}

function limitOf(
  store: Store,
  { account_id, team_id, homekeeper_data }: Bill,
  { job_id }: InvoiceItem,
): number {
  const { address_id, service_type_key } = findJob(store, account_id, job_id);
  const service = serviceOf(store, account_id, {
    address_id,
    service_type_key,
    homekeeper_id: homekeeper_data.id,
  });
  return autopayLimit(store, account_id, team_id, service?.auto_pay_limit);
}

/**
 * Pays a new bill, credit first, if the account's autopay allows it. A bill that can't be paid waits like any other. A
 * blocked pro's bills also wait: the pro's page doesn't show the autopay settings.
 */
export function autopay(backEnd: BackEnd, bill: Bill): Bill {
  const { store } = backEnd;
  if (isBlocked(store, bill.account_id, bill.homekeeper_data.id)) return bill;
  if (bill.full_paid || bill.items.some((item) => bill.amount_due > limitOf(store, bill, item))) return bill;
  const credit = creditsToUse(store, bill.account_id).reduce((sum, one) => sum + one.available_amount, 0);
  try {
    return payBill(backEnd, bill, {
      credits_to_use: [{ from_type: 'any', amount_to_use: Math.min(credit, bill.amount_due) }],
      payment_method: { type: 'default_payment_method' },
    });
  } catch (error) {
    if (error instanceof Failure) return bill;
    throw error;
  }
}

export interface ProPayment extends Choice {
  amount: number;
  address_id: number;
  job: { date: string; start_time: string; service_type_key: string };
}

/** The pro's job of this kind on the given day, if possible at the given time. */
function standingJob(store: Store, account: number, pro: number, { address_id, job }: ProPayment) {
  const { category } = findService(job.service_type_key);
  const standing = store
    .where(jobs, account, 'address_id', address_id)
    .filter((other) => other.date === job.date && !isCancelled(other))
    .filter((other) => findService(other.service_type_key).category === category)
    .filter((other) => sharesOf(store, account, other).some(({ homekeeper_id }) => homekeeper_id === pro));
  return standing.find(({ start_time }) => start_time === job.start_time) ?? standing[0];
}

/** Pays a pro who has sent no bill, for their job on the given day. Adds the job if there is none. */
export function payPro(backEnd: BackEnd, account: number, pro: Stored<Pro>, payment: ProPayment): Bill {
  const { store } = backEnd;
  const { amount, address_id, payment_method, job: work } = payment;
  const parts = paymentParts(store, account, amount, payment);
  if (parts.some(isByCard)) {
    if (!store.ids(paymentMethods, account).length) fail(402, 'Customer Token not found');
    const hasCard = payment_method?.type === 'payment_method' || cardFor(store, account, address_id);
    if (!payment_method || !hasCard) fail(402, 'Credit Card is required to send a payment!');
  }
  return store.transaction(() => {
    const homekeeper_id = pro.id;
    const order = { address_id, service_type_key: work.service_type_key, price: amount };
    const start = { homekeeper_id, date: work.date, time: work.start_time };
    const standing = standingJob(store, account, pro.id, payment);
    const job = standing ?? addAgreedJob(backEnd, account, order, start);
    // Keeps auto-schedule from looking for another pro.
    if (!standing) {
      const to: [Work] = [{ job, booking: bookingOf(store, account, job) }];
      replaceOldWork(backEnd, account, { from: [], to, isSettled: true });
    }
    const bill = writeBill(backEnd, account, {
      homekeeper_id,
      jobs: [{ job_id: job.id, amount }],
      created_at: now(),
    });
    bookParts(backEnd, account, parts, { ...useOf(bill), purpose: 'pro_payment', payment_method });
    if (pro.email) {
      const subject = `${fullName(ownerOf(store, account))} sent you ${dollars(amount)}`;
      sendMail(store, pro.email, subject, `It is for the job on ${work.date}. Accept it in your VESK app.`);
    }
    return settle(store, bill, 0);
  });
}
