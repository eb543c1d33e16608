import { fail, type BackEnd } from '../http.ts';
import { existingPro, assignAndCharge, type Assignment } from '../jobs/assignment.ts';
import { bookOffer } from '../jobs/bids.ts';
import { bookProRequest, comesTooLate, findProRequest } from '../jobs/pro-requests.ts';
import { notifyOfJob, notifyOfPro } from '../jobs/notifying.ts';
import { askNext } from '../jobs/search.ts';
import { awaitedQuote, bids, bidsOf, openOffers, type Bid } from '../records/bid.ts';
import { changeJob, findJob, nextStart, type Job } from '../records/job.ts';
import { notify } from '../records/notification.ts';
import { proRequests, type RequestedDay } from '../records/pro-request.ts';
import type { Stored } from '../store.ts';

// How pros answer when they are offered work.

export { declineJob } from '../jobs/search.ts';

type Quote = Pick<Bid, 'job_id' | 'homekeeper_id' | 'offers'> &
  Partial<Pick<Bid, 'notes' | 'instant_booking' | 'form'>>;

/** Sends a pro's quote, with times and prices, for a job that lacks a pro. Replaces the pro's earlier quote. */
export function sendQuote(backEnd: BackEnd, account: number, quote: Quote): Stored<Bid> {
  const { store } = backEnd;
  const job = findJob(store, account, quote.job_id);
  const pro = existingPro(store, account, quote.homekeeper_id);
  if (!job.search) fail(422, 'This job is not looking for a pro.');
  return store.transaction(() => {
    const earlier = bidsOf(store, account, job).find((bid) => bid.homekeeper_id === pro.id);
    if (earlier) store.remove(bids, account, earlier.id);
    const offers = openOffers(store, account, job, quote);
    if (!offers.length) fail(422, 'The customer needs a pro at another time.');
    const usual = { notes: null, instant_booking: true, form: 'rates' } as const;
    notifyOfJob(backEnd, account, job, {
      template_key: 'customer-to-homekeeper-availability-request-countered',
      title: (property) => `${pro.name} sent you a quote for your job at ${property}.`,
    });
    const bid = store.create(bids, account, {
      ...usual,
      ...quote,
      offers,
      address_id: job.address_id,
      chosen: null,
    });
    // The search has waited for the pro to confirm the earlier quote. Now it goes on.
    if (earlier?.chosen) askNext(backEnd, account, job.id);
    return bid;
  });
}

const unattended = { unattended: true };

interface Time {
  date: string;
  time: string;
}

/**
 * Says yes for a pro, who gets the (first) job. `request_id` is a request to this pro alone, and comes with one of its
 * times. `job_id` is a job that looks for a pro, and starts at the time of the pro's accepted quote, at the given time,
 * or as early as possible.
 */
export function acceptRequest(
  backEnd: BackEnd,
  account: number,
  answer: ({ request_id: number } & Time) | (Assignment & Partial<Time>),
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const job = book(backEnd, account, answer);
    notifyOfPro(backEnd, account, job);
    return job;
  });
}

type Acceptance = Parameters<typeof acceptRequest>[2];

function book(backEnd: BackEnd, account: number, answer: Acceptance): Stored<Job> {
  const { store } = backEnd;
  if ('request_id' in answer) {
    const request = findProRequest(store, account, answer.request_id, 'pending');
    if (comesTooLate(store, account, request)) fail(422, 'Another pro does this job already.');
    return bookProRequest(backEnd, account, request, answer, unattended)[0].job;
  }
  return store.transaction(() => {
    const job = findJob(store, account, answer.job_id);
    if (!job.search) fail(422, 'This job is not looking for a pro.');
    const bid = bidsOf(store, account, job).find((quote) => quote.homekeeper_id === answer.homekeeper_id);
    const isChosen = bid?.chosen?.status === 'accepted_by_customer';
    if (!isChosen && awaitedQuote(store, account, job))
      fail(422, 'The customer has chosen the quote of another pro.');
    const { date = job.date, time = job.start_time } = bid?.chosen ?? answer;
    // A quote's time needn't lie within the request's window.
    const requested_until = bid?.chosen ? null : job.requested_until;
    const start =
      nextStart(store, account, { ...job, date, start_time: time, requested_until }) ??
      fail(422, 'This time has already passed.');
    if (bid?.chosen) {
      const offer = { ...bid.chosen, date: start.date, time: start.start_time };
      return bookOffer(backEnd, account, bid, offer, unattended);
    }
    changeJob(store, account, job.id, start);
    const { job_id, homekeeper_id } = answer;
    return assignAndCharge(backEnd, account, { job_id, homekeeper_id, ...unattended });
  });
}

/** Proposes other times for a pro who can't come at any of the requested ones. */
export function counterRequest(
  backEnd: BackEnd,
  account: number,
  { request_id, request_times }: { request_id: number; request_times: RequestedDay[] },
): void {
  const { store } = backEnd;
  const { id, address_id, homekeeper_id } = findProRequest(store, account, request_id, 'pending');
  store.update(proRequests, account, id, { status: 'countered', request_times });
  notify(backEnd, account, {
    address_id,
    template_key: 'customer-to-homekeeper-availability-request-countered',
    title: `${existingPro(store, account, homekeeper_id).name} proposed other times.`,
    page_data: { name: 'address_page', data: { address_id } },
  });
}
