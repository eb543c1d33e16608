import type { HubBill, ClientHub as ShownHub } from '../../src/models/client-hub.ts';
import { now } from '../clock.ts';
import { existingPro } from '../jobs/assignment.ts';
import { addDays } from '../jobs/times.ts';
import { fullName, ownerOf } from '../records/account.ts';
import type { ClientHub } from '../records/client-hub.ts';
import { invoices, type Invoice } from '../records/invoice.ts';
import { jobs, nextJob, timeJob } from '../records/job.ts';
import { sharesOf } from '../records/job-pro.ts';
import { isValid, proposals, type Proposal } from '../records/proposal.ts';
import type { Store, Stored } from '../store.ts';
import { showPublicProposal } from './proposals.ts';

const newestFirst = (a: { created_at: string }, b: { created_at: string }): number =>
  Date.parse(b.created_at) - Date.parse(a.created_at);

/** Leaves out the bill's uuid, with which anybody could open the bill, or mark it as paid. */
const showListedBill = ({
  id,
  amount,
  amount_due,
  full_paid,
  created_at,
  items,
}: Stored<Invoice>): HubBill => ({
  id,
  amount,
  amount_due,
  full_paid,
  created_at,
  items: items.map(({ date }) => ({ service_details: { date } })),
});

/** Leaves out everything about the client's other pros. */
export function showClientHub(store: Store, hub: ClientHub): ShownHub {
  const { account_id: account } = hub;
  const client = ownerOf(store, account);
  const { id, name, email, phone, team_name, main_team_id } = existingPro(store, account, hub.homekeeper_id);
  const bills = store
    .list(invoices, account)
    .filter(({ team_id, state }) => team_id === main_team_id && state === 'active')
    .sort(newestFirst)
    .map(showListedBill);
  const offers = (status: Proposal['status']) =>
    store
      .list(proposals, account)
      .filter(
        (proposal) => proposal.homekeeper_id === id && proposal.status === status && isValid(store, proposal),
      )
      .sort(newestFirst)
      .map((proposal) => showPublicProposal(store, proposal));
  const next = nextJobOf(store, hub);
  return {
    client_hub_details: {
      customer: {
        name: fullName(client),
        email: client.email,
        state: client.is_unclaimed ? 'pending' : 'active',
      },
      team: { name: team_name, owner: { name, email, phone } },
    },
    pending_invoices: bills.filter((bill) => !bill.full_paid),
    paid_invoices: bills.filter((bill) => bill.full_paid),
    pending_proposals: offers('pending'),
    accepted_proposals: offers('accepted'),
    next_job: next ? { start_date: next.date } : null,
  };
}

function nextJobOf(store: Store, { account_id: account, homekeeper_id }: ClientHub) {
  // Includes yesterday, which may not be over yet west of Greenwich.
  const yesterday = addDays(now().slice(0, 10), -1);
  return nextJob(
    store
      .between(jobs, account, 'date', [yesterday, '9999-12-31'])
      .filter((job) => sharesOf(store, account, job).some((share) => share.homekeeper_id === homekeeper_id))
      .map((job) => timeJob(store, account, job))
      .sort((a, b) => a.start.toMillis() - b.start.toMillis()),
  );
}
