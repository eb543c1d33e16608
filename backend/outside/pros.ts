import { randomUUID } from 'node:crypto';
import type { BackEnd } from '../http.ts';
import { receive } from '../inbox/writing.ts';
import { existingPro } from '../jobs/assignment.ts';
import { invoices, type Invoice } from '../records/invoice.ts';
import type { Message } from '../records/message.ts';
import { notify } from '../records/notification.ts';
import { pros, type Pro } from '../records/pro.ts';
import { proposals, type Proposal } from '../records/proposal.ts';
import type { Stored } from '../store.ts';

interface Bill {
  homekeeper_id: number;
  address_id: number;
  job_id?: number | null;
  /** In cents. */
  amount: number;
  /** Now, unless said. */
  created_at?: string;
}

/** A pro bills the account for work at a property. */
export function sendBill(
  backEnd: BackEnd,
  account: number,
  { homekeeper_id, address_id, job_id = null, amount, created_at = new Date().toISOString() }: Bill,
): Stored<Invoice> {
  const { store } = backEnd;
  const pro = existingPro(store, account, homekeeper_id);
  const { id, name, first_name, email, phone } = pro;
  const invoice = store.create(invoices, account, {
    address_id,
    job_id,
    uuid: randomUUID(),
    state: 'active',
    amount,
    amount_due: amount,
    full_paid: false,
    created_at,
    note: null,
    team_id: pro.main_team_id,
    homekeeper_data: { id, name, first_name, email, phone },
  });
  notify(backEnd, account, {
    address_id,
    created_at,
    template_key: 'homekeeper-to-customer-invoice',
    title: `${name} sent you a bill for $${(amount / 100).toFixed(2)}.`,
    page_data: { name: 'invoice_page', data: { invoice_id: invoice.id } },
  });
  return invoice;
}

type Offer = Omit<Proposal, 'uuid' | 'status' | 'created_at'> & { created_at?: string };

/** A pro offers the account a service at a price. */
export function sendProposal(backEnd: BackEnd, account: number, offer: Offer): Stored<Proposal> {
  const { store } = backEnd;
  const pro = existingPro(store, account, offer.homekeeper_id);
  const created_at = new Date().toISOString();
  const proposal = store.create(proposals, account, {
    uuid: randomUUID(),
    status: 'pending',
    created_at,
    ...offer,
  });
  notify(backEnd, account, {
    address_id: offer.address_ids[0] ?? null,
    created_at: proposal.created_at,
    template_key: 'customer.proposal_was_created',
    title: `${pro.name} sent you a proposal for ${offer.service_name}.`,
    page_data: { name: 'proposal_page', data: { proposal_id: proposal.id } },
  });
  return proposal;
}

/** A pro writes to the account, perhaps about one of their jobs. `files` are addresses. */
export function proWrites(
  backEnd: BackEnd,
  account: number,
  message: { homekeeper_id: number; job_id?: number; text: string; files?: string[]; sent_at?: string },
): Stored<Message> {
  const { homekeeper_id, job_id, ...said } = message;
  return receive(backEnd, account, { homekeeper_id, job_id }, said);
}

/** A pro whom the account has added signs up. From then on their contact details are their own. */
export function acceptInvitation(
  { store }: BackEnd,
  account: number,
  { homekeeper_id }: { homekeeper_id: number },
): Stored<Pro> {
  const pro = store.update(pros, account, homekeeper_id, { state: 'active' });
  if (!pro) throw new Error(`Account ${account} has no pro ${homekeeper_id}.`);
  return pro;
}
