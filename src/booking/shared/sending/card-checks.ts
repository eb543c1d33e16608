import type { JobCard } from '~/models/job-card';
import type { JobProgress } from '~/models/job-progress';
import type { RequestWindow } from '../../services/booking-payloads';
import type { Frequency } from '../../services/frequencies';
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

/** The cards that could be this draft's. One that was not there before it was sent shows that it has arrived. */
export function cardsLike(draft: BookingDraft, cards: readonly JobCard[]): JobCard[] {
  return cards.filter((card) => card.template !== 'feedback' && isLike(draft, card));
}

const LOST: unknown[] = [
  'substitute_requested',
  'homekeeper_call_out',
  'homekeeper_cancelled',
  'homekeeper_no_show',
] satisfies JobProgress[];

/**
 * A job of that day that has lost its pro, and whose work this one does, too. One that auto-schedule has booked belongs to
 * no plan: its place is taken without a question.
 */
export function lostJobLike(draft: BookingDraft, cards: readonly JobCard[]): JobCard | undefined {
  const { key, duration = Infinity } = draft.service;
  return cards.find((card) => {
    const { job, booking } = card.template_data;
    const service = job?.service_type_details;
    const isSame =
      categoryKeyOf(service?.key ?? '') === categoryKeyOf(key) &&
      (service?.duration_in_minutes ?? 0) <= duration;
    const isThatDay = startsOf(draft).some(({ date }) => date === startOf(card).slice(0, 10));
    return isSame && isThatDay && booking?.plan_id && LOST.includes(job?.job_progress);
  });
}

/** A pro may have taken a request by the time that its card is read. */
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

export function cardsOf({ bookingId, planId, proRequestId }: Replaced, cards: readonly JobCard[]): JobCard[] {
  return cards.filter(({ template, template_data: { booking, availability_request } }) => {
    if (proRequestId) return availability_request?.id === proRequestId;
    return template !== 'feedback' && (planId ? booking?.plan_id === planId : booking?.id === bookingId);
  });
}

/** "yyyy-MM-ddTHH:mm" at the property. Cards may have a blank in place of the T. */
export function startOf({ template_data: { job } }: JobCard): string {
  return job?.start_datetime_local?.slice(0, 16).replace(' ', 'T') ?? '';
}
