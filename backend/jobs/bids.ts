import { refuseBusy } from '../booking/marketplace.ts';
import { nowInMs } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { requireCard } from '../money/charging.ts';
import { bids, bidsOf, openOffers, type Bid, type Offer } from '../records/bid.ts';
import { bookingOf, bookings } from '../records/booking.ts';
import { prosLacking } from '../records/job-pro.ts';
import { changeJob, findOpenJob, refusePast, timeJob, type Job } from '../records/job.ts';
import type { Stored } from '../store.ts';
import { existingPro, assignAndCharge, type Assignment } from './assignment.ts';
import type { ChargeOptions } from './payment.ts';

/** A pro may take a day to confirm, but never more than half of the time until the job. */
const longestWait = 24 * 3_600_000;

/** `amount` is the price that the customer saw. */
type Choice = Assignment & Pick<Offer, 'date' | 'time'> & { amount?: number | null };

/** Accepts one time of a pro's quote. The job is booked at once, or once the pro has confirmed. */
export function acceptBid(
  backEnd: BackEnd,
  account: number,
  { job_id, homekeeper_id, date, time, amount }: Choice,
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    const job = findOpenJob(store, account, job_id);
    if (!job.search) fail(422, 'This job already has its pro.');
    refusePast(store, account, { address_id: job.address_id, date, time });
    const all = bidsOf(store, account, job);
    const bid = all.find((quote) => quote.homekeeper_id === homekeeper_id);
    const offer =
      bid && openOffers(store, account, job, bid).find((offer) => offer.date === date && offer.time === time);
    if (!bid || !offer || bid.chosen?.status === 'declined_by_homekeeper') {
      fail(422, 'This quote is not available any more.');
    }
    if (bid.chosen?.status === 'accepted_by_both') return job;
    if ((amount ?? offer.amount) !== offer.amount) fail(422, 'The price of this quote has changed.');
    refuseBusy(store, account, homekeeper_id, { ...job, date, start_time: time }, [job_id]);
    if (!existingPro(store, account, homekeeper_id).is_private) requireCard(store, account, job.address_id);
    const places = prosLacking(store, account, job);
    const beside = all
      .filter(({ chosen }) => chosen?.status === 'accepted_by_customer')
      .filter((other) => other !== bid && other.chosen?.date === date && other.chosen.time === time)
      .slice(0, places - 1);
    for (const other of all) {
      if (other.chosen?.status === 'declined_by_homekeeper') store.remove(bids, account, other.id);
      else if (other.chosen?.status === 'accepted_by_customer' && !beside.includes(other))
        store.update(bids, account, other.id, { chosen: null });
    }
    const left = timeJob(store, account, { ...job, date, start_time: time }).start.toMillis() - nowInMs();
    const awaited_until = new Date(nowInMs() + Math.min(left / 2, longestWait)).toISOString();
    store.update(bids, account, bid.id, {
      chosen: { ...offer, status: 'accepted_by_customer', awaited_until },
    });
    return bid.instant_booking ? bookOffer(backEnd, account, bid, offer) : job;
  });
}

/** Gives the pro a place in the job, at the time and price on which both sides have agreed. */
export function bookOffer(
  backEnd: BackEnd,
  account: number,
  bid: Stored<Bid>,
  offer: Offer,
  options: ChargeOptions = {},
): Stored<Job> {
  const { store } = backEnd;
  return store.transaction(() => {
    store.update(bids, account, bid.id, { chosen: { ...offer, status: 'accepted_by_both' } });
    const { job_id, homekeeper_id } = bid;
    const job = changeJob(store, account, job_id, { date: offer.date, start_time: offer.time });
    const { id, price } = bookingOf(store, account, job);
    const isWhole = job.pros_needed === 1 && !existingPro(store, account, homekeeper_id).is_private;
    // A platform pro's offer for the whole job sets the job's price, and so does any offer if there is no list price: a
    // pro who takes over later gets the same.
    if (isWhole || price === null)
      store.update(bookings, account, id, {
        price: offer.amount * job.pros_needed,
        same_day_price: null,
        previous_offer: null,
      });
    return assignAndCharge(backEnd, account, { job_id, homekeeper_id, rate: offer.amount, ...options });
  });
}
