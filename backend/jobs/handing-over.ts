import { questionsFor } from '../booking/forms.ts';
import type { BackEnd } from '../http.ts';
import { endRequest } from '../pros/lists.ts';
import { bids, bidsOf } from '../records/bid.ts';
import {
  bookingOf,
  bookings,
  givesWay,
  limitsOf,
  forgetFreeTime,
  type Booking,
  type NewWork,
} from '../records/booking.ts';
import { bookingNotes } from '../records/booking-note.ts';
import { issueReportAttachments, linksTo } from '../records/issue-report.ts';
import { hasBegun, isClosed, isToCome, jobOfBooking, jobs, timeJob, type Job } from '../records/job.ts';
import { sharesOf } from '../records/job-pro.ts';
import { plans } from '../records/plan.ts';
import { isUnanswered, proRequests } from '../records/pro-request.ts';
import { findService } from '../records/service.ts';
import { withdrawTurnover } from '../stays/auto-schedule.ts';
import type { Store, Stored } from '../store.ts';
import { endProRequests } from './assignment.ts';
import { cancelPlan, withdrawJob } from './cancelling.ts';
import type { Work } from './new-jobs.ts';
import { notifyOfJob } from './notifying.ts';

/**
 * Copies settings from old work to the work that replaces it. Each new job gets the notes, custom fields, checklist
 * and answers of the nearest old job. Linked tasks and quotes go from each old job to the nearest new one. Work that
 * replaces an automatic job goes on following the guests. If the property changes, only notes are copied.
 */
function copySettings(
  store: Store,
  account: number,
  { from, to: work }: { from: number[]; to: Work[] },
): void {
  const to = work.map(({ booking }) => booking);
  const old = from.flatMap((id) => store.get(bookings, account, id) ?? []);
  const [first] = old;
  if (!first) return;
  // Answers aren't copied if the customer has seen them and may have emptied them: in the form that moves a single job,
  // if the service has questions.
  const hasQuestions = questionsFor(findService(first.service_type_key)).length > 0;
  const isShown = old.length === 1 && first.is_replaced && !to[0]?.keeps && hasQuestions;
  for (const booking of to) {
    const former = nearest(old, booking);
    copyNotes(store, account, former.id, booking);
    if (former.address_id !== booking.address_id) continue;
    keepSettings(store, account, isShown ? { ...former, answers: [] } : former, booking);
  }
  for (const booking of old) {
    const next = nearest(to, booking);
    store.update(bookings, account, booking.id, { successor_id: next.id });
    // Also copies the notes of an old job that isn't the nearest to any new job, for example because it was moved
    // alone.
    if (!to.some((other) => nearest(old, other) === booking)) copyNotes(store, account, booking.id, next);
    if (booking.address_id === next.address_id) moveUniqueParts(store, account, booking, next);
  }
}

function keepSettings(store: Store, account: number, old: Stored<Booking>, to: Stored<Booking>): void {
  const { custom_fields, checklist_id, keeps, answers } = old;
  const isSameWork = old.service_type_key === to.service_type_key;
  store.update(bookings, account, to.id, {
    custom_fields,
    ...(!to.answers.length && isSameWork && { answers }),
    ...(keeps && { keeps: [...keeps, ...(to.keeps ?? [])] }),
    ...(checklist_id !== undefined && { checklist_id }),
  });
}

/** Moves what only one booking can have: the free time, links from maintenance tasks, and quotes. */
function moveUniqueParts(store: Store, account: number, old: Stored<Booking>, to: Stored<Booking>): void {
  store.update(bookings, account, to.id, { free_time: old.free_time });
  for (const { id } of linksTo(store, account, 'Booking', old.id))
    store.update(issueReportAttachments, account, id, { attachable_id: to.id });
  moveQuotes(store, account, old, to);
}

/** Moves the pros' quotes to the new request, but only with their times within the new window. */
function moveQuotes(store: Store, account: number, from: Stored<Booking>, to: Stored<Booking>): void {
  const [former, job] = [from, to].map(({ id }) => jobOfBooking(store, account, id));
  if (!former?.search || !job?.search || from.service_type_key !== to.service_type_key) return;
  const [first, last] = limitsOf(to);
  for (const bid of bidsOf(store, account, former)) {
    const offers = bid.offers.filter(
      ({ date, time }) => first <= `${date}T${time}` && `${date}T${time}` < last,
    );
    if (offers.length) store.update(bids, account, bid.id, { job_id: job.id, offers, chosen: null });
  }
}

interface Move {
  from: number[];
  /** The plan of the old work, if the whole plan is moved. */
  plan_id?: number | null | undefined;
  to: [Work, ...Work[]];
  asked?: string[];
  /** Whether the new work is already done or paid. */
  isSettled?: boolean;
}

/** Lets new work replace the old, which ends. Open automatic requests for the same turnovers end as well. */
export function replaceOldWork(
  backEnd: BackEnd,
  account: number,
  { from, plan_id, to, asked = [], isSettled = false }: Move,
): void {
  const { store } = backEnd;
  for (const id of from) passOnRequests(backEnd, account, jobOfBooking(store, account, id), to[0].job);
  copySettings(store, account, { from, to: from.length > 1 ? to : [to[0]] });
  endMoved(backEnd, account, { from, plan_id, to });
  const isSingle = to.length === 1;
  const isAdded = !from.length && isSingle && !isSettled;
  for (const work of to) {
    // Reads the booking again, because `copySettings` may have added jobs to its `keeps`.
    const booking = bookingOf(store, account, work.job);
    const open = openTurnover(store, account, booking, { asked: isSingle ? asked : [], isAdded });
    if (!open) continue;
    if (!from.length) copySettings(store, account, { from: [open.booking_id], to: [work] });
    // Jobs of a plan don't follow the guests, so they keep no free time.
    if (to.length > 1) forgetFreeTime(store, account, [work.job]);
    endTurnover(backEnd, account, open, work.job);
  }
}

/**
 * If the new work has its pro, ends the requests to replace the old work. Otherwise these requests now replace the new
 * work, which goes on looking for a pro until somebody says yes.
 */
function passOnRequests(backEnd: BackEnd, account: number, old: Stored<Job>, job: Stored<Job>): void {
  const { store } = backEnd;
  const isStaffed = sharesOf(store, account, job).length > 0;
  if (isStaffed && !sharesOf(store, account, old).length) return endProRequests(backEnd, account, old);
  const asked = store.where(proRequests, account, 'address_id', old.address_id).filter(isUnanswered);
  for (const request of asked) {
    const ids = request.replaces;
    if (request.replaced_plan_id || !ids.includes(old.booking_id)) continue;
    if (isStaffed) endRequest(backEnd, account, request, 'because another job takes its place');
    else
      store.update(proRequests, account, request.id, {
        replaces: ids.with(ids.indexOf(old.booking_id), job.booking_id),
      });
  }
}

/** Ends a turnover job that has no pro, because another job replaces it. */
export function endTurnover(backEnd: BackEnd, account: number, open: Stored<Job>, job: Stored<Job>): void {
  passOnRequests(backEnd, account, open, job);
  withdrawTurnover(backEnd, account, open);
  if (!open.search || open.requested_until) return;
  notifyOfJob(backEnd, account, job, {
    template_key: 'customers.cleanings.cancel_cleaning',
    title: (property) =>
      `Your search for a substitute at ${property} has ended, because another job takes its place.`,
  });
}

/**
 * Ends the old work, which loses its free time if the new work has the same. Jobs that are closed or have begun stay:
 * the pro's yes to the new work may come that late.
 */
function endMoved(backEnd: BackEnd, account: number, { from, plan_id, to }: Move): void {
  const { store } = backEnd;
  const freeTimes = to.map(({ job }) => bookingOf(store, account, job).free_time?.from);
  for (const id of from) {
    const job = timeJob(store, account, jobOfBooking(store, account, id));
    if (freeTimes.includes(bookingOf(store, account, job).free_time?.from))
      forgetFreeTime(store, account, [job]);
    if (!isClosed(job) && !hasBegun(job)) withdrawJob(backEnd, account, { job_id: job.id });
  }
  const plan = plan_id && store.get(plans, account, plan_id);
  if (plan) cancelPlan(backEnd, account, plan);
}

/** The turnover job without a pro that this booking replaces. */
export function openTurnover(
  store: Store,
  account: number,
  booking: Stored<Booking>,
  how: Pick<NewWork, 'asked' | 'isAdded'> = { isAdded: false },
): Stored<Job> | undefined {
  const starts = [limitsOf(booking)[0]];
  return store
    .where(jobs, account, 'address_id', booking.address_id)
    .filter((job) => job.booking_id !== booking.id)
    .filter((job) => givesWay(bookingOf(store, account, job), job, { ...booking, ...how, starts }))
    .find((job) => !sharesOf(store, account, job).length && isToCome(timeJob(store, account, job)));
}

function nearest(all: Stored<Booking>[], { start_date_no_earlier_than: date }: Booking): Stored<Booking> {
  const distance = (booking: Booking) =>
    Math.abs(Date.parse(booking.start_date_no_earlier_than) - Date.parse(date));
  return all.reduce((best, booking) => (distance(booking) < distance(best) ? booking : best));
}

export function copyNotes(
  store: Store,
  account: number,
  from: number,
  { id, address_id }: Stored<Booking>,
): void {
  for (const { type, text, media_url } of store.where(bookingNotes, account, 'booking_id', from))
    store.create(bookingNotes, account, { address_id, booking_id: id, type, text, media_url });
}

interface NewJob extends Pick<NewWork, 'service_type_key' | 'keeps'> {
  address_id: number;
  /** The booking that the new job replaces. */
  booking_id: number | null | undefined;
}

/**
 * The plan to which a job still belongs after it was moved alone, at the same property. Undefined for a single job, or
 * if another service was added in its place.
 */
export function planKept(
  store: Store,
  account: number,
  { booking_id, address_id, service_type_key, keeps }: NewJob,
): number | undefined {
  const visit = booking_id ? store.get(bookings, account, booking_id) : undefined;
  // Only added jobs have `keeps`. An added job of another service joins no plan.
  if (keeps && visit?.service_type_key !== service_type_key) return undefined;
  const plan = visit?.plan_id ? store.get(plans, account, visit.plan_id) : undefined;
  const isKept = plan?.address_id === address_id && plan.state === 'active' && plan.plan_frequency !== 'once';
  return isKept ? plan.id : undefined;
}
