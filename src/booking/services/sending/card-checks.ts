import type { JobCard } from '~/models/job-card';
import type { Frequency } from '../frequencies';
import { minutesOf } from '../time-options';
import { daysBetween } from '../times/booking-days';
import { type BookingDraft, type Replaced, frequencyOf, proIdsOf, startsOf, windowOf } from './booking-draft';

// What the cards of a property tell about a booking that is being sent.

const DAYS_APART: Record<Frequency, number> = {
  every_day: 1,
  thrice_a_week: 7,
  twice_a_week: 7,
  every_week: 7,
  every_other_week: 14,
  every_four_weeks: 28,
  once: Infinity,
};

/** The cards that could be this draft's. One that was not there before it was sent shows that it has arrived. */
export function cardsLike(draft: BookingDraft, cards: readonly JobCard[]): JobCard[] {
  if (draft.kind === 'substitute_request') return [];
  if (draft.kind === 'pro_request') {
    return cards.filter(
      (card) => card.template_data.availability_request?.homekeeper?.id === draft.body.homekeeper_id,
    );
  }
  const jobs = cards.filter(({ template }) => template !== 'feedback');
  if (draft.kind === 'booking') {
    const starts = startsOf(draft).map(({ date, start_time }) => `${date}T${start_time}`);
    return jobs.filter((card) => starts.includes(startOf(card)));
  }
  const { start_date_no_earlier_than: first, end_date_no_later_than: last } = windowOf(draft);
  return jobs.filter((card) => {
    const date = startOf(card).slice(0, 10);
    return first <= date && date <= last;
  });
}

/** A job that is moved may keep its id, and a request that is accepted changes its kind of card. */
export function markOf(card: JobCard): string {
  const { job } = card.template_data;
  return job ? `${job.id}@${startOf(card)}` : card.id;
}

export function cardsOf({ bookingId, planId, proRequestId }: Replaced, cards: readonly JobCard[]): JobCard[] {
  return cards.filter(({ template, template_data: { booking, availability_request } }) => {
    if (proRequestId) return availability_request?.id === proRequestId;
    return template !== 'feedback' && (planId ? booking?.plan_id === planId : booking?.id === bookingId);
  });
}

/** Whether the new work wants a pro at a time at which that pro has one of these jobs. */
export function collides(draft: BookingDraft, jobs: readonly JobCard[]): boolean {
  if (draft.kind !== 'booking') return false;
  const pros = proIdsOf(draft);
  const period = DAYS_APART[frequencyOf(draft)];
  return jobs.some((card) => {
    const { homekeepers = [], job } = card.template_data;
    if (!homekeepers.some(({ id }) => pros.includes(id))) return false;
    const from = minutesOf(startOf(card).slice(11));
    const to = from + (job?.service_type_details?.duration_in_minutes ?? 60);
    return startsOf(draft).some(({ date, start_time }) => {
      const days = daysBetween(date, startOf(card).slice(0, 10));
      const start = minutesOf(start_time);
      return days >= 0 && days % period === 0 && start < to && from < start + (draft.service.duration ?? 60);
    });
  });
}

/** "yyyy-MM-ddTHH:mm" at the property. */
function startOf({ template_data: { job } }: JobCard): string {
  return job?.start_datetime_local?.slice(0, 16) ?? '';
}
