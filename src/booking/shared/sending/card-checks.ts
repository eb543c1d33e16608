import type { JobCard } from '~/models/job-card';
import type { JobPro } from '~/models/job-pro';
import { isRecurring, type Plan } from '~/models/plan';
import { isUnderWay } from '~/schedule/shared/job-path';
import type { RequestWindow } from '../../services/booking-payloads';
import type { Frequency } from '../../services/frequencies';
import { type PropertyClock, hasPassed } from '../../services/times/booking-days';
import { categoryKeyOf, platformKeyOf } from '../service-option';
import { type BookingDraft, type Replaced, startsOf, windowOf } from './booking-draft';

// What the cards of a property tell about a booking that is being sent.

/** After how many days a plan's jobs repeat. */
export const DAYS_APART: Record<Frequency, number> = {
  every_day: 1,
  thrice_a_week: 7,
  twice_a_week: 7,
  every_week: 7,
  every_other_week: 14,
  every_four_weeks: 28,
  once: Infinity,
};

const BOUNDS: (keyof RequestWindow)[] = [
  'start_date_no_earlier_than',
  'start_time_no_earlier_than',
  'end_date_no_later_than',
  'end_time_no_later_than',
];

/** The cards that may belong to this draft. If one of them is new since the draft was sent, the draft has arrived. */
export function cardsLike(draft: BookingDraft, cards: readonly JobCard[]): JobCard[] {
  return cards.filter((card) => card.template !== 'feedback' && isLike(draft, card));
}

/** Work that is booked or requested already. */
export interface OtherJob {
  /** The work that ends if the new work replaces it. */
  ends: Replaced;
  /** The name of the service. */
  service: string;
  /** "yyyy-MM-ddTHH:mm" at the property, or only the day if the one asked pro may choose the time. */
  start: string;
  /** The pro who will come, or the one who was asked and hasn't answered yet. */
  name?: string;
  /** The start of the job that this request would have replaced. That job stays if the new work replaces the request. */
  stays?: string;
}

/**
 * The work of the same kind and day that the new work may replace, if the person says so. The back end replaces jobs of
 * auto-schedule without a pro unasked if the new work is at least as long. Jobs with a pro are only included if the new
 * work is sure to be on that day: several asked pros may all say no, and one may choose among days.
 */
export function othersLike(draft: BookingDraft, cards: readonly JobCard[]): OtherJob[] {
  const jobs = jobsLike(draft, cards);
  const others = jobs.filter(({ isAsked }) => isAsked);
  // If the back end replaces a job, it also ends the requests to one pro to do that job.
  const endsRequests =
    draft.kind !== 'request' && jobs.some(({ ends, isAsked }) => ends.lacksPro && !isAsked);
  return endsRequests ? others : [...others, ...requestsLike(draft, cards)];
}

function jobsLike(draft: BookingDraft, cards: readonly JobCard[]): (OtherJob & { isAsked: boolean })[] {
  const hasItsDay = draft.kind !== 'request' && new Set(startsOf(draft).map(({ date }) => date)).size === 1;
  return cards.flatMap((card) => {
    const { job, booking } = card.template_data;
    const service = job?.service_type_details;
    if (!service || !booking || card.template === 'feedback') return [];
    if (job.job_progress === 'checked_in' || isUnderWay(job.job_progress)) return [];
    const day = startOf(card).slice(0, 10);
    const { start_date_no_earlier_than: first = day, end_date_no_later_than: last = day } =
      card.template === 'job_request' ? booking : {};
    if (!isOfKind(draft, service) || !isWithin(draft, first, last)) return [];
    const pro = proOf(card);
    const isAsked = pro ? hasItsDay : !givesWay(draft, card);
    const ends = { bookingId: booking.id, lacksPro: !pro };
    return [{ ends, service: service.name, start: startOf(card), name: pro?.first_name, isAsked }];
  });
}

/** The single jobs that one pro was asked to do. If the pro proposes other times, the customer has to answer. */
function requestsLike(draft: BookingDraft, cards: readonly JobCard[]): OtherJob[] {
  return cards.flatMap(({ template_data: { availability_request: request, request_type } }) => {
    if (request_type !== 'pending' || request?.frequency !== 'once') return [];
    const { id, service_type_details: service, homekeeper, request_times = [] } = request;
    const day = request_times.find(({ date }) => isWithin(draft, date, date));
    if (!day || !isOfKind(draft, service)) return [];
    const start = day.times?.length === 1 ? `${day.date}T${day.times[0]}` : day.date;
    const ends = { proRequestId: id, lacksPro: true };
    const former = (request.replaced_booking_ids ?? []).flatMap((bookingId) => cardsOf({ bookingId }, cards));
    // A request to another pro takes over what the former request was to replace.
    const left = former.find((card) => draft.kind !== 'pro_request' && !givesWay(draft, card));
    const stays = left && startOf(left);
    return [{ ends, service: service.name, start, name: homekeeper?.name, stays }];
  });
}

/** Whether the new work may replace a job unasked: auto-schedule's job without a pro, if the new work is as long. */
function givesWay({ service: { duration = Infinity } }: BookingDraft, card: JobCard): boolean {
  const { job, booking } = card.template_data;
  const { duration_in_minutes = 0 } = job?.service_type_details ?? {};
  return !proOf(card) && !!booking?.is_automatic && duration_in_minutes <= duration;
}

const isOfKind = ({ service }: BookingDraft, { key }: { key: string }): boolean =>
  categoryKeyOf(key) === categoryKeyOf(service.key);

/** Whether the draft is for one of these days. A request is for every day of its window. */
function isWithin(draft: BookingDraft, first: string, last: string): boolean {
  if (draft.kind !== 'request') return startsOf(draft).some(({ date }) => first <= date && date <= last);
  const window = windowOf(draft);
  return window.start_date_no_earlier_than <= last && first <= window.end_date_no_later_than;
}

/** Undefined if nobody came, although the card still names the pro. */
export function proOf({ template_data: { job, homekeepers = [] } }: JobCard): JobPro | undefined {
  return job?.job_progress === 'homekeeper_no_show' ? undefined : homekeepers[0];
}

/** Also finds a request that a pro has accepted: its card is a job's then. */
function isLike(draft: BookingDraft, card: JobCard): boolean {
  const { job, booking, availability_request, homekeepers = [], scenario_type } = card.template_data;
  if (draft.kind === 'substitute_request') {
    const isStaffed = !scenario_type && homekeepers.length > 0;
    return job?.id === draft.jobId && (scenario_type === 'manual_request' || isStaffed);
  }
  const service = (job ?? availability_request)?.service_type_details;
  if (service && platformKeyOf(service.key) !== platformKeyOf(draft.service.key)) return false;

  const day = startOf(card).slice(0, 10);
  switch (draft.kind) {
    case 'booking':
      return startsOf(draft).some(({ date, start_time }) => `${date}T${start_time}` === startOf(card));
    case 'pro_request': {
      const proId = draft.body.homekeeper_id;
      if (availability_request) return availability_request.homekeeper?.id === proId;
      return homekeepers.some(({ id }) => id === proId) && startsOf(draft).some(({ date }) => date === day);
    }
    case 'request': {
      const window = windowOf(draft);
      if (booking?.start_date_no_earlier_than) return BOUNDS.every((name) => booking[name] === window[name]);
      return window.start_date_no_earlier_than <= day && day <= window.end_date_no_later_than;
    }
  }
}

/** The cards of the request or booking, or else of the plan. */
export function cardsOf({ bookingId, planId, proRequestId }: Replaced, cards: readonly JobCard[]): JobCard[] {
  return cards.filter(({ template, template_data: { booking, availability_request } }) => {
    if (proRequestId) return availability_request?.id === proRequestId;
    return template !== 'feedback' && (bookingId ? booking?.id === bookingId : booking?.plan_id === planId);
  });
}

/**
 * When the jobs begin that move with a plan, the earliest first: all coming jobs, except those whose pro is on the way
 * or there.
 */
export function movingStarts(plan: Replaced, cards: readonly JobCard[], clock: PropertyClock) {
  return cardsOf(plan, cards)
    .filter(({ template_data: { job } }) => job && !isUnderWay(job.job_progress))
    .map(startOf)
    .sort()
    .map((start) => ({ date: start.slice(0, 10), time: start.slice(11) }))
    .filter(({ date, time }) => !hasPassed(clock, date, time));
}

/** A property's plan for this kind of work, with any pro. If there are several plans, this pro's own comes first. */
export function currentPlan(
  plans: readonly Plan[] | undefined,
  cards: readonly JobCard[],
  { categoryId, proId }: { categoryId: number | undefined; proId: number | undefined },
): Plan | undefined {
  const ofKind = plans?.filter(
    (plan) =>
      isRecurring(plan) &&
      cardsOf({ planId: plan.id }, cards).some(
        ({ template_data: { job } }) => job?.service_type_details?.service_category.id === categoryId,
      ),
  );
  return ofKind?.find(({ team }) => team?.owner.id === proId) ?? ofKind?.[0];
}

/** "yyyy-MM-ddTHH:mm" at the property. Cards may have a blank instead of the T. */
export function startOf({ template_data: { job } }: JobCard): string {
  return job?.start_datetime_local?.slice(0, 16).replace(' ', 'T') ?? '';
}
