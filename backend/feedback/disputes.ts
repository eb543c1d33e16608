import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { notifyOfJob } from '../jobs/notifying.ts';
import { addCredit, paidFor, total } from '../money/ledger.ts';
import { giveBack } from '../money/paying.ts';
import { conciergeItems } from '../records/concierge-item.ts';
import { disputes, isUnsettled, type Dispute } from '../records/dispute.ts';
import { findJob } from '../records/job.ts';
import { quotedPrice } from '../records/job-pro.ts';
import { dollars } from '../records/price.ts';
import type { Store, Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { findFinishedShare } from './rating.ts';

const itemOf = {
  opened: { type: 'dispute.customer_dispute_initiated', header_text: 'Dispute Opened' },
  countered: { type: 'dispute.customer_dispute_counter_answer', header_text: 'Dispute Counter-Proposal' },
  accepted: { type: 'dispute.customer_dispute_won', header_text: 'Dispute Settled' },
  rejected: { type: 'dispute.customer_dispute_lost', header_text: 'Dispute Closed' },
};

type Claim = Pick<Dispute, 'homekeeper_job_id' | 'cashback_type' | 'percentage'> & { message: string };

export function openDispute({ store }: BackEnd, account: number, claim: Claim): Stored<Dispute> {
  const { homekeeper_job_id, cashback_type, percentage, message } = claim;
  const { address_id, job_id } = findFinishedShare(store, account, homekeeper_job_id);
  if (findJob(store, account, job_id).is_private)
    fail(422, 'A private pro bills you directly. Please settle this with them.');
  const earlier = store.where(disputes, account, 'job_id', job_id);
  if (earlier.some((dispute) => dispute.homekeeper_job_id === homekeeper_job_id && isUnsettled(dispute)))
    fail(422, 'You already have an open dispute with this pro about this job.');

  return store.transaction(() => {
    const item = store.create(conciergeItems, account, {
      ...itemOf.opened,
      address_id,
      created_by: 'Customer',
      created_at: now(),
      updated_at: now(),
      is_marked_done: false,
      metadata: {},
      components: [],
    });
    const dispute = store.create(disputes, account, {
      address_id,
      job_id,
      homekeeper_job_id,
      concierge_item_id: item.id,
      cashback_type,
      percentage,
      state: 'opened',
      amount: 0,
      steps: [],
    });
    const headline = `You asked for ${percentage}% of the job's cost back as a ${cashback_type}.`;
    return advance(store, account, dispute, {}, { headline, message });
  });
}

const daysToAnswer = 3;

/** Settles a dispute if the pro doesn't answer in time: this counts as a yes. */
export const disputesEnd = timedChange({
  kind: disputes,
  due({ store }, account, { state, concierge_item_id }) {
    const opened = state === 'opened' && store.get(conciergeItems, account, concierge_item_id)?.created_at;
    return opened ? Date.parse(opened) + daysToAnswer * 86_400_000 : undefined;
  },
  run(backEnd, account, dispute) {
    const { steps, job_id } = settle(
      backEnd,
      account,
      dispute,
      'The pro did not answer in time, and so agreed.',
    );
    notifyOfJob(backEnd, account, findJob(backEnd.store, account, job_id), {
      template_key: 'dispute.cleaning.customer.won',
      title: (property) => `Your dispute about the job at ${property} is settled.\n${steps.at(-1)?.message}`,
    });
  },
});

/** The customer's answer to the pro's counter-proposal, which ends the dispute. */
export function answerProposal(
  backEnd: BackEnd,
  account: number,
  dispute: Stored<Dispute>,
  state: 'accepted' | 'rejected',
): Stored<Dispute> {
  const { store } = backEnd;
  if (dispute.state === 'opened') fail(422, 'The pro has not answered yet.');
  if (dispute.state !== 'countered') fail(422, 'This dispute has already been answered.');
  if (state === 'rejected')
    return advance(
      store,
      account,
      dispute,
      { state },
      { headline: 'You rejected the proposal.', message: '' },
    );

  return settle(backEnd, account, dispute, 'You accepted the proposal.');
}

const settle = (
  backEnd: BackEnd,
  account: number,
  dispute: Stored<Dispute>,
  headline: string,
): Stored<Dispute> =>
  backEnd.store.transaction(() => {
    const amount = payOut(backEnd, account, dispute);
    const message = `You got a ${dispute.cashback_type} of ${dollars(amount)}.`;
    return advance(backEnd.store, account, dispute, { state: 'accepted', amount }, { headline, message });
  });

/** Returns the amount in cents. Together, a job's disputes never pay more than was paid for the job. */
function payOut(backEnd: BackEnd, account: number, { job_id, percentage, cashback_type }: Dispute): number {
  const { store } = backEnd;
  const price = quotedPrice(store, account, findJob(store, account, job_id)) ?? 0;
  // Refunds already reduce `paidFor`, so only credits are subtracted.
  const credited = total(
    store.where(disputes, account, 'job_id', job_id).filter((dispute) => dispute.cashback_type === 'credit'),
  );
  const left = paidFor(store, account, { purpose: 'job', job_id }) - credited;
  const amount = Math.min(Math.round((price * percentage) / 100), left);
  if (amount <= 0) return 0;
  if (cashback_type === 'refund')
    return giveBack(backEnd, account, { purpose: 'job', job_id, amount, to: 'card' });
  return addCredit(backEnd, account, { amount, reason: 'bad_cleaning', job_id }).amount;
}

/** Adds a step to the dispute, and shows it on the concierge item. */
export function advance(
  store: Store,
  account: number,
  before: Stored<Dispute>,
  change: Partial<Dispute>,
  step: Dispute['steps'][number],
): Stored<Dispute> {
  const dispute = { ...before, ...change, steps: [...before.steps, step] };
  const value = dispute.steps.map(({ headline, message }) => ({
    html: `<b>${asHtml(headline)}</b>${message && `<br>${asHtml(message)}`}`,
  }));
  store.transaction(() => {
    store.update(disputes, account, dispute.id, dispute);
    store.update(conciergeItems, account, dispute.concierge_item_id, {
      ...itemOf[dispute.state],
      updated_at: now(),
      is_marked_done: !isUnsettled(dispute),
      metadata: { customer_cleaning_dispute_id: dispute.id, homekeeper_job_id: dispute.homekeeper_job_id },
      components: [{ id: dispute.id, key: 'multiline_text', value }],
    });
  });
  return dispute;
}

const asHtml = (text: string): string =>
  text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`).replaceAll('\n', '<br>');
