import { chargedPrice, returnExcess } from '../jobs/payment.ts';
import { paidFor } from '../money/ledger.ts';
import { accounts, type Account } from '../records/account.ts';
import { bidsOf } from '../records/bid.ts';
import { bookingOf, bookings, type Booking } from '../records/booking.ts';
import { isToCome, jobs, timeJob } from '../records/job.ts';
import { plansAt, type Frequency } from '../records/plan.ts';
import { basePrice, billingType, fullPrices, priceFor, withSurcharge } from '../records/price.ts';
import { isUnanswered, proRequests } from '../records/pro-request.ts';
import { findService, type Service } from '../records/service.ts';
import { isSubscriber } from '../records/subscription.ts';
import type { Session } from '../session.ts';
import { platform, type Store, type Stored } from '../store.ts';

// The application works out the same sums for its screens (`price-rules.ts`). Each step rounds, so their order matters.

const asAccountPays = ({ account }: Pick<Session, 'account'>, cents: number): number =>
  account.billing.charge.type === 'after_cleaning' ? withSurcharge(cents, 'charge_after') : cents;

/** The price in the list of services: what a job of a plan costs. It is higher if the account pays after its jobs. */
export function listPrice(
  session: Pick<Session, 'store' | 'account'>,
  property: number,
  service: Service,
): number | null {
  const base = basePrice(session, property, service);
  return base === null ? null : asAccountPays(session, base);
}

/** Like `listPrice`, but for work that nobody books on a screen. */
export function listPriceOf(
  store: Store,
  account: number,
  { address_id, service_type_key }: Pick<Booking, 'address_id' | 'service_type_key'>,
): number | null {
  const payer = store.get(accounts, platform, account);
  return payer ? listPrice({ store, account: payer }, address_id, findService(service_type_key)) : null;
}

export type Prices = Pick<Booking, 'price' | 'same_day_price'>;

const pricesFrom = (payer: Pick<Session, 'account'>, base: number, isSingle: boolean): Prices => ({
  price: asAccountPays(payer, isSingle ? withSurcharge(base, 'one_time_job') : base),
  same_day_price: withSurcharge(asAccountPays(payer, base), 'same_day_job'),
});

export interface Priced {
  property: { id: number };
  service: Service;
  frequency: Frequency;
  /** Whether the work replaces an earlier booking. */
  isReschedule?: boolean;
  /** Whether the work replaces a job whose pro dropped out. If so, work for today costs nothing extra. */
  isSubstitute?: boolean;
}

/** What each job costs if it is booked now with pros of the platform. */
export function pricesOf(session: Session, priced: Priced): Prices {
  const { property, service, frequency, isReschedule, isSubstitute } = priced;
  const base = basePrice(session, property.id, service);
  if (base === null) return { price: null, same_day_price: null };
  const costsMore =
    frequency === 'once' &&
    billingType(service) === 'flat_rate' &&
    !isReschedule &&
    !plansAt(session, property.id).length &&
    !isSubscriber(session.store, session.account.id);
  return { ...pricesFrom(session, base, costsMore), ...(isSubstitute && { same_day_price: null }) };
}

/**
 * Changes the prices of coming jobs and open pro requests when an account pays in another way or gets a partner's
 * discount. Only changes work that costs its list price and isn't paid yet.
 */
export function followTerms(store: Store, before: Stored<Account>, account: Stored<Account>): void {
  if (before.billing.charge.type === account.billing.charge.type && before.partner === account.partner)
    return;

  type Work = Prices & Pick<Booking, 'address_id' | 'service_type_key'>;
  const newPrices = ({ address_id, service_type_key, price, same_day_price }: Work): Prices | undefined => {
    const service = findService(service_type_key);
    const listed = (payer: Stored<Account>) =>
      fullPrices({ store, account }, address_id, service)
        .map((full) => priceFor({ account: payer }, service, full))
        .flatMap((base) => {
          const usual = pricesFrom({ account: payer }, base, false);
          const ofToday = { ...usual, price: usual.same_day_price };
          return [usual, pricesFrom({ account: payer }, base, true), ofToday];
        });
    // The new price has the same place in its list as the old price.
    const wanted = listed(account)[listed(before).findIndex((prices) => prices.price === price)];
    return wanted && { ...wanted, same_day_price: same_day_price && wanted.same_day_price };
  };

  for (const request of store.list(proRequests, account.id).filter(isUnanswered)) {
    const wanted = newPrices(request);
    if (wanted) store.update(proRequests, account.id, request.id, wanted);
  }
  for (const job of store.list(jobs, account.id)) {
    if (!isToCome(timeJob(store, account.id, job))) continue;
    const booking = bookingOf(store, account.id, job);
    const cost = chargedPrice(store, account.id, job);
    // A price that a pro has quoted stays, even if it equals the list price.
    const isQuoted = bidsOf(store, account.id, job).some(
      ({ chosen }) => chosen?.status === 'accepted_by_both',
    );
    if (isQuoted && cost === booking.price) continue;
    const wanted = newPrices(booking);
    // Skips paid jobs. Moved jobs may be paid in part.
    const paid = paidFor(store, account.id, { purpose: 'job', job_id: job.id });
    if (!wanted || (paid && paid >= cost)) continue;
    // Also changes the earlier price at which a former pro takes the job.
    const { previous_offer } = booking;
    const agreed = previous_offer && newPrices({ ...booking, price: previous_offer.price });
    store.update(bookings, account.id, booking.id, {
      ...wanted,
      ...(agreed && { previous_offer: { ...previous_offer, price: agreed.price } }),
    });
    returnExcess({ store }, account.id, job);
  }
}
