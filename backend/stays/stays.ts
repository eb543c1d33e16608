import type { GuestReservationDetail } from '../../src/integrations/shared/guest-reservation-detail.ts';
import { now } from '../clock.ts';
import { fail, type BackEnd } from '../http.ts';
import { notifyOfJob } from '../jobs/notifying.ts';
import { longDate } from '../jobs/times.ts';
import { addresses, propertyName } from '../records/address.ts';
import { bookingOf, bookings, forgetFreeTime } from '../records/booking.ts';
import { sharesOf } from '../records/job-pro.ts';
import {
  hasPassed,
  isCancelled,
  isMovable,
  isUnderWay,
  jobOfBooking,
  jobs,
  timeJob,
  type TimedJob,
} from '../records/job.ts';
import { notify } from '../records/notification.ts';
import { plans } from '../records/plan.ts';
import {
  arrivalOf,
  departureOf,
  hasSameDates,
  hasSameTexts,
  reservations,
  type Reservation,
} from '../records/reservation.ts';
import { isCleaning } from '../records/service.ts';
import { sources } from '../records/source.ts';
import { merge, type Change, type Store, type Stored } from '../store.ts';
import { announce } from '../webhooks/announce.ts';
import { withdrawTurnover } from './auto-schedule.ts';
import { dayOf, localMinute } from './turnovers.ts';

// All changes of stays go through these functions. The caller runs `autoSchedule` once all changes are made.

export type NewStay = Pick<Reservation, 'address_id' | 'check_in_date' | 'check_out_date'> &
  Change<Reservation>;

/** A stay as it is sent to clients. */
export function showStay({ mapped_keys: _keys, dates_changed_at: _time, ...stay }: Stored<Reservation>) {
  return {
    ...stay,
    state: stay.status === 'active' ? 'active' : 'inactive',
    guest_reservation_source_type: { name: stay.source_type_name },
  } satisfies Partial<GuestReservationDetail>;
}

export function addStay(backEnd: BackEnd, account: number, given: NewStay): Stored<Reservation> {
  const { address_id, check_in_date, check_out_date } = given;
  const stay = merge<Reservation>(
    {
      address_id,
      check_in_date,
      check_out_date,
      check_in_time: null,
      check_out_time: null,
      total_guests: null,
      total_adults: null,
      total_children: null,
      total_infants: null,
      total_pets: null,
      status: 'active',
      source_id: null,
      external_id: null,
      source_type_name: 'Add Manually',
      source_data: null,
      custom_fields: {},
      mapped_keys: [],
      automatic_booking: {},
      dates_changed_at: now(),
    },
    given,
  );
  const { store } = backEnd;
  const others = store.where(reservations, account, 'address_id', address_id);
  const added = store.create(reservations, account, stay);
  forgetSkipped(store, account, added, others);
  announce(backEnd, account, 'reservation.created', showStay(added));
  tellOfCleanings(backEnd, account, added, others);
  return added;
}

/** Lets auto-schedule book a skipped cleaning again, if another guest now leaves on that day instead. */
export function forgetSkipped(
  store: Store,
  account: number,
  stay: NewStay & { id?: number },
  before: Stored<Reservation>[] = [],
): void {
  const leftThen = before.filter(({ check_out_date }) => check_out_date === stay.check_out_date);
  if (leftThen.some(({ id, status }) => id === stay.id || status !== 'inactive')) return;
  forgetFreeTime(store, account, jobsAfter(store, account, stay).filter(isCancelled));
}

/** The cleanings at the property from check-in to check-out that are not over yet. */
const cleaningsDuring = (
  store: Store,
  account: number,
  { address_id, check_in_date, check_out_date }: Reservation,
): TimedJob[] =>
  store
    .between(jobs, account, 'date', [check_in_date, check_out_date])
    .filter((job) => job.address_id === address_id && !isCancelled(job))
    .filter(isCleaning)
    // A request has a long window. Here it counts as a job at its earliest time.
    .map((job) => timeJob(store, account, { ...job, requested_until: null }))
    .filter((job) => !hasPassed(job));

const isThereDuring = (job: TimedJob, stay: Reservation): boolean =>
  stay.status === 'active' &&
  arrivalOf(stay) < localMinute(job.end) &&
  localMinute(job.start) < departureOf(stay);

/** Whether the job is done while this guest is there, or on the day when they leave. */
const isFor = (job: TimedJob, stay: Reservation): boolean =>
  arrivalOf(stay) < localMinute(job.end) && job.date <= stay.check_out_date;

/**
 * Tells the host about cleanings during the guest's stay, unless auto-schedule will move them. It moves no cleaning
 * that the host has booked, and none whose pro is on the way.
 */
function tellOfCleanings(
  backEnd: BackEnd,
  account: number,
  stay: Stored<Reservation>,
  before: Stored<Reservation>[],
): void {
  const { store } = backEnd;
  for (const job of cleaningsDuring(store, account, stay)) {
    if (!isThereDuring(job, stay) || before.some((other) => isThereDuring(job, other))) continue;
    if (bookingOf(store, account, job).free_time && !isUnderWay(job)) continue;
    notifyOfJob(backEnd, account, job, {
      template_key: 'customer-cleaning-reminder-without-instruction',
      title: (property) => `A guest will be at ${property} during your job on ${longDate(job.date)}.`,
    });
  }
}

const activeStaysBeside = (store: Store, account: number, { id, address_id }: Stored<Reservation>) =>
  store
    .where(reservations, account, 'address_id', address_id)
    .filter((other) => other.id !== id && other.status === 'active');

/**
 * After a guest has cancelled at a site, tells the host what they have entered or booked for this stay themselves: it
 * remains, because they may want to keep it. If the site has only joined these days with another stay, nobody has
 * cancelled.
 */
export function tellOfCancellation(backEnd: BackEnd, account: number, stay: Stored<Reservation>): void {
  const { store } = backEnd;
  const { address_id, source_type_name } = stay;
  const others = activeStaysBeside(store, account, stay);
  const isJoined = (other: Reservation) =>
    other.source_id === stay.source_id &&
    other.check_in_date <= stay.check_in_date &&
    stay.check_out_date <= other.check_out_date &&
    hasSameTexts(other, stay);
  if (others.some(isJoined)) return;
  const same = others.filter((other) => hasSameDates(other, stay));
  const entered = same.every(({ source_id }) => !source_id) ? same[0] : undefined;
  if (entered) {
    const property = propertyName(store.get(addresses, account, address_id)) || 'your property';
    notify(backEnd, account, {
      address_id,
      template_key: 'customers.cleanings.cancel_cleaning',
      title: `A guest has cancelled at ${source_type_name}. You have entered the stay at ${property}, too: please delete it if nobody comes.`,
      page_data: { name: 'guest_reservation_source_page', data: { guest_reservation_id: entered.id } },
    });
  }
  tellOfKeptJobs(backEnd, account, stay);
}

/** Tells the host that cleanings they booked for this guest remain, unless these are for another guest, too. */
export function tellOfKeptJobs(backEnd: BackEnd, account: number, stay: Stored<Reservation>): void {
  const { store } = backEnd;
  const others = activeStaysBeside(store, account, stay);
  for (const job of cleaningsDuring(store, account, stay)) {
    const { free_time, plan_id } = bookingOf(store, account, job);
    const isSingle = !plan_id || store.get(plans, account, plan_id)?.plan_frequency === 'once';
    if (free_time || !isSingle || !isFor(job, stay) || others.some((other) => isFor(job, other))) continue;
    notifyOfJob(backEnd, account, job, {
      template_key: 'customer-cleaning-reminder-without-instruction',
      title: (property) =>
        `A stay at ${property} was cancelled. Your job on ${longDate(job.date)} is still booked.`,
    });
  }
}

/** What auto-schedule has booked for the time after a stay. */
const jobsAfter = (store: Store, account: number, { address_id, check_out_date }: NewStay): TimedJob[] =>
  store
    .where(bookings, account, 'address_id', address_id)
    .filter(({ free_time }) => free_time && dayOf(free_time.from) === check_out_date)
    .map(({ id }) => timeJob(store, account, jobOfBooking(store, account, id)));

/**
 * Cancels the cleaning after a guest who doesn't come. It doesn't move to another guest, because its notes are only for
 * this one. But it remains if another guest arrives or leaves on the same day as this one.
 */
function withdrawJobsAfter(backEnd: BackEnd, account: number, stay: Stored<Reservation>): void {
  const { store } = backEnd;
  const isStillTold = store
    .where(reservations, account, 'address_id', stay.address_id)
    .some(
      (other) =>
        other.id !== stay.id &&
        other.status !== 'inactive' &&
        (other.check_out_date === stay.check_out_date || other.check_in_date === stay.check_in_date),
    );
  if (isStillTold) return;
  for (const job of jobsAfter(store, account, stay).filter(isMovable)) {
    const hadPro = sharesOf(store, account, job).length > 0;
    const withdrawn = withdrawTurnover(backEnd, account, job);
    if (!hadPro) continue;
    notifyOfJob(backEnd, account, withdrawn, {
      template_key: 'customers.cleanings.cancel_cleaning',
      title: (property) =>
        `A stay at ${property} was cancelled, and with it the job on ${longDate(job.date)}.`,
    });
  }
}

/** What a host would notice if it changed: all fields, except those about the stay's source and about its handling. */
const facts = (stay: Stored<Reservation>): string =>
  JSON.stringify({
    ...stay,
    source_id: undefined,
    external_id: undefined,
    source_type_name: undefined,
    source_data: undefined,
    mapped_keys: undefined,
    automatic_booking: undefined,
    dates_changed_at: undefined,
    checked_out: undefined,
  });

/** Changes a stay. Returns whether a host would notice. */
export function changeStay(
  backEnd: BackEnd,
  account: number,
  stay: Stored<Reservation>,
  change: Change<Reservation>,
): boolean {
  const { store } = backEnd;
  const before = store.where(reservations, account, 'address_id', change.address_id ?? stay.address_id);
  const dates_changed_at = hasSameDates(merge<Reservation>(stay, change), stay) ? undefined : now();
  const changed =
    store.update(reservations, account, stay.id, { ...change, dates_changed_at }) ??
    fail(404, 'This record does not exist any more.');
  if (facts(changed) === facts(stay)) return false;
  const isGone = changed.status === 'inactive' || changed.address_id !== stay.address_id;
  if (stay.status !== 'inactive' && isGone) withdrawJobsAfter(backEnd, account, stay);
  forgetSkipped(store, account, changed, before);
  tellOfCleanings(backEnd, account, changed, before);
  const hasEnded = stay.status === 'active' && changed.status !== 'active';
  announce(backEnd, account, hasEnded ? 'reservation.cancelled' : 'reservation.updated', showStay(changed));
  return true;
}

/** Deletes a stay for good: the source's next sync doesn't bring it back. */
export function removeStay(backEnd: BackEnd, account: number, stay: Stored<Reservation>): void {
  const { store } = backEnd;
  store.remove(reservations, account, stay.id);
  withdrawJobsAfter(backEnd, account, stay);
  const { address_id, external_id } = stay;
  const source = store.get(sources, account, stay.source_id ?? 0);
  if (source && external_id) {
    const deleted_stays = [...(source.deleted_stays ?? []), { address_id, external_id }];
    store.update(sources, account, source.id, { deleted_stays });
  }
  if (stay.status === 'active') {
    announce(backEnd, account, 'reservation.cancelled', showStay({ ...stay, status: 'inactive' }));
  }
}
