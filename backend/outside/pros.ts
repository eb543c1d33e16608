import { randomUUID } from 'node:crypto';
import { autopay, coverWithProCredit } from '../bills/settling.ts';
import { addAgreedJob, lessSent, writeBill, type BilledJob } from '../bills/writing.ts';
import { at, now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { receive } from '../inbox/writing.ts';
import { existingPro } from '../jobs/assignment.ts';
import { addDays, isoDate } from '../jobs/times.ts';
import { accounts, ownerOf } from '../records/account.ts';
import { localTime } from '../records/address.ts';
import { invoiceNotes, invoices, type Invoice, type InvoiceNote } from '../records/invoice.ts';
import type { Message } from '../records/message.ts';
import { isMailed } from '../records/notification-setting.ts';
import { notify } from '../records/notification.ts';
import { dollars } from '../records/price.ts';
import { pros, type Pro } from '../records/pro.ts';
import { proposals, type Proposal } from '../records/proposal.ts';
import { platform, type Stored } from '../store.ts';
import { sendMail } from './mails.ts';

interface Bill {
  homekeeper_id: number;
  address_id: number;
  /** Without a job, the bill is for a cleaning that the pro did the day before. */
  job_id?: number;
  /** In cents. */
  amount: number;
  /** Further jobs that the bill covers. */
  more?: BilledJob[];
  /** How many cents to take from the account's credit with this pro. */
  credit?: number;
  /** By default now. A bill with an earlier date is not mailed. */
  created_at?: string;
}

/** Sends a pro's bill for work at a property. Autopay may pay it at once. */
export function sendBill(
  backEnd: BackEnd & { address?: string },
  account: number,
  bill: Bill,
): Stored<Invoice> {
  const { store } = backEnd;
  const { homekeeper_id, address_id, amount, more = [], credit, created_at = now() } = bill;
  const order = { address_id, service_type_key: 'regular_cleaning.two_and_a_half_hours', price: amount };
  const today = isoDate(localTime(store, account, address_id, created_at));
  const start = { homekeeper_id, date: addDays(today, -1), time: '10:00' };
  const sent = store.transaction(() => {
    const job_id = bill.job_id ?? addAgreedJob(backEnd, account, order, start).id;
    const billed = (job: BilledJob) => lessSent(store, account, homekeeper_id, job);
    const written = writeBill(backEnd, account, {
      homekeeper_id,
      jobs: [billed({ job_id, amount }), ...more.map(billed)],
      created_at,
    });
    return credit ? at(created_at, () => coverWithProCredit(backEnd, written, credit)) : written;
  });
  if (sent.state === 'settled_before') return sent;
  const invoice = autopay(backEnd, sent);

  const sentence = `${invoice.homekeeper_data.name} sent you a bill for ${dollars(invoice.amount)}.`;
  const title = invoice.full_paid ? `${sentence} It is paid.` : sentence;
  notify(backEnd, account, {
    address_id,
    created_at,
    template_key: `homekeeper-to-customer-invoice${invoice.full_paid ? '-auto-paid' : ''}`,
    title,
    page_data: { name: 'invoice_page', data: { invoice_id: invoice.id } },
  });
  if (!bill.created_at) {
    const to =
      store.get(accounts, platform, account)?.alt_email ||
      (isMailed(store, account, 'Bill Received') && ownerOf(store, account).email);
    const page = invoice.full_paid ? 'client-paid-bill' : 'client-pending-bill';
    if (to) sendMail(store, to, title, `View your bill: ${backEnd.address ?? ''}/${page}/${invoice.uuid}`);
  }
  return invoice;
}

/** Writes the pro's note on a bill. */
export function writeBillNote(
  { store }: BackEnd,
  account: number,
  { invoice_id, text }: { invoice_id: number; text: string },
): Stored<InvoiceNote> {
  const bill = store.get(invoices, account, invoice_id);
  if (!bill) throw new Error(`Account ${account} has no bill ${invoice_id}.`);
  return store.create(invoiceNotes, account, {
    address_id: bill.address_id,
    invoice_id,
    type: 'text',
    is_internal: false,
    text,
    created_by: bill.homekeeper_data.name,
    sent_at: now(),
  });
}

type Offer = Omit<Proposal, 'account_id' | 'uuid' | 'status' | 'created_at'> & { created_at?: string };

/** Offers the account a pro's service at a price. A proposal with an earlier date is not mailed. */
export function sendProposal(
  backEnd: BackEnd & { address?: string },
  account: number,
  offer: Offer,
): Stored<Proposal> {
  const { store } = backEnd;
  const pro = existingPro(store, account, offer.homekeeper_id);
  const created_at = now();
  const proposal = store.create(proposals, account, {
    account_id: account,
    uuid: randomUUID(),
    status: 'pending',
    created_at,
    ...offer,
  });
  const [property, ...others] = offer.address_ids;
  const title = `${pro.name} sent you a proposal for ${offer.service_name}.`;
  notify(backEnd, account, {
    // For several properties, only tells owner and admins, who may answer for all.
    address_id: others.length ? null : (property ?? null),
    created_at: proposal.created_at,
    template_key: 'customer.proposal_was_created',
    title,
    page_data: { name: 'proposal_page', data: {} },
  });
  if (!offer.created_at && isMailed(store, account, 'Proposal Received')) {
    const link = `${backEnd.address ?? ''}/pending-proposal/${proposal.uuid}`;
    sendMail(store, ownerOf(store, account).email, title, `View the proposal: ${link}`);
  }
  return proposal;
}

/** Writes to the account as a pro, perhaps about one of their jobs. `files` are addresses. */
export function proWrites(
  backEnd: BackEnd,
  account: number,
  message: { homekeeper_id: number; job_id?: number; text: string; files?: string[] },
): Stored<Message> {
  const { homekeeper_id, job_id, ...said } = message;
  return receive(backEnd, account, { homekeeper_id, job_id }, said);
}

/** Signs up a pro whom the account had added. From now on only the pro can change their contact details. */
export function proSignsUp(
  { store }: BackEnd,
  account: number,
  { homekeeper_id }: { homekeeper_id: number },
): Stored<Pro> {
  const pro = store.update(pros, account, homekeeper_id, { state: 'active' });
  if (!pro) throw new Error(`Account ${account} has no pro ${homekeeper_id}.`);
  return pro;
}
