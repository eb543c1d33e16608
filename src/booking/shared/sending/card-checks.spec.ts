/*
 * Tests which booked or requested work counts as clashing with a new draft, and which cards and
 * plans belong together. The first three tables build cards and a draft for January 5, pass them
 * to `othersLike`, and compare how many jobs come back or their fields. The last two tests give
 * bare cards straight to `cardsOf` and `currentPlan`. Each row builds its own data, so the order
 * of rows doesn't matter.
 */
import type { JobCard } from '~/models/job-card';
import type { JobProgress } from '~/models/job-progress';
import type { Plan } from '~/models/plan';
import type { BookingDraft } from './booking-draft';
import { cardsOf, currentPlan, othersLike } from './card-checks';

/**
 * Shared by drafts and cards. Only the part before the first dot decides whether two services are
 * of one kind, so `plumbing.one_hour` doesn't match.
 */
const CLEANING = 'regular_cleaning.two_and_a_half_hours';

interface Other {
  /** "MM-dd". */
  day?: string;
  key?: string;
  progress?: JobProgress;
  hasPro?: boolean;
  /**
   * Clears `is_automatic`, so the job doesn't give way unasked, however long the new work is.
   */
  byHand?: boolean;
  /** The last day of a request's window. */
  until?: string;
}

/**
 * With no overrides, this is an automatic job of 150 minutes without a pro, which gives way to a
 * draft of 150 minutes or more.
 */
const cardOf = ({ day = '01-05', key = CLEANING, progress = 'scheduled', hasPro, byHand, until }: Other) => {
  const service = { key, name: '2.5 hour cleaning', duration_in_minutes: 150 };
  // Without `until` the end date is meaningless, so the window is only spread into the booking
  // when `until` is set.
  const window = { start_date_no_earlier_than: `2027-${day}`, end_date_no_later_than: `2027-${until}` };
  return {
    id: 'cleaning-1',
    template: until ? 'job_request' : 'cleaning',
    template_data: {
      job: {
        id: 1,
        start_datetime_local: `2027-${day}T11:00`,
        job_progress: progress,
        service_type_details: service,
      },
      booking: { id: 7, is_automatic: !byHand, ...(until && window) },
      homekeepers: hasPro ? [{ id: 9, first_name: 'Rosa' }] : [],
    },
  } as unknown as JobCard;
};

type Kind = 'booking' | 'request' | 'pro_request';

/** A draft for January 5. */
const draftOf = (kind: Kind, duration: number, days = ['05']) => {
  const start = { preferred_start_date: '2027-01-05', preferred_start_time: '12:00' };
  const window = { start_date_no_earlier_than: '2027-01-05', end_date_no_later_than: '2027-01-05' };
  const booking = kind === 'booking' ? start : window;
  const times = [{ start_time: '12:00', end_time: '16:00' }];
  // Two days give two distinct dates, so the new work isn't sure to be on either and a job with a
  // pro is left out.
  const request_time_blocks = days.map((day) => ({ date: `2027-01-${day}`, times }));
  const body = kind === 'pro_request' ? { request_time_blocks } : { booking };
  return { kind, addressId: 1, service: { key: CLEANING, duration }, body } as BookingDraft;
};

// A length of 60 makes the 150-minute job too long to give way (150 <= 60 fails), so it is asked
// about. After a no-show the named pro no longer counts, and `byHand` alone decides. The window
// from January 3 to 5 matches because it includes the draft's day.
it.each<[asked: boolean, Other, Kind, minutes?: number, days?: string[]]>([
  [true, { hasPro: true }, 'booking'],
  [false, { hasPro: true }, 'request'],
  [true, { hasPro: true }, 'pro_request'],
  [false, { hasPro: true }, 'pro_request', 150, ['04', '05']],
  [false, { hasPro: true, progress: 'on_the_way' }, 'booking'],
  [false, { hasPro: true, day: '01-06' }, 'booking'],
  [false, { hasPro: true, key: 'plumbing.one_hour' }, 'booking'],
  [false, {}, 'request'],
  [true, {}, 'request', 60],
  [true, { byHand: true }, 'request'],
  [true, { byHand: true, hasPro: true, progress: 'homekeeper_no_show' }, 'request'],
  [true, { byHand: true, day: '01-03', until: '01-05' }, 'booking'],
])(
  'asks (%j) about the job %j before a new %s is sent',
  (asked, other, kind, minutes = 150, days?: string[]) => {
    expect(othersLike(draftOf(kind, minutes, days), [cardOf(other)])).toHaveLength(asked ? 1 : 0);
  },
);

// In the last two rows the extra job gives way. A booking then ends the request along with it, so
// nothing is listed; a draft of kind `request` leaves it listed.
it.each<[asked: boolean, what: string, request: object, Kind, besides?: Other[]]>([
  [true, 'has yet to answer', {}, 'booking'],
  [false, 'has proposed other times', { request_type: 'countered' }, 'booking'],
  [false, 'would come every week', { frequency: 'every_week' }, 'booking'],
  [false, 'is asked for a job that gives way', {}, 'booking', [{}]],
  [true, 'is asked for a job that gives way', {}, 'request', [{}]],
])(
  'asks (%j) about the request to a pro who %s (%j) before a new %s is sent',
  (asked, _, request, kind, besides = []) => {
    const { request_type = 'pending', frequency = 'once' } = request as Record<string, string>;
    // Only January 5 fits the draft. It offers two times, so the expected start is the day alone;
    // a single time would be appended to it.
    const availability_request = {
      id: 3,
      frequency,
      service_type_details: { key: CLEANING, name: '2.5 hour cleaning' },
      request_times: ['04', '05'].map((day) => ({ date: `2027-01-${day}`, times: ['10:00', '10:30'] })),
      homekeeper: { id: 9, name: 'Rosa Diaz' },
    };
    const card = { template_data: { request_type, availability_request } } as JobCard;
    const others = othersLike(draftOf(kind, 150), [card, ...besides.map(cardOf)]);
    expect(others.map(({ start }) => start)).toEqual(asked ? ['2027-01-05'] : []);
  },
);

// The request names booking 7, the id that `cardOf` gives its job, which is how the two are
// linked.
it.each<[stays: boolean, Kind, Other]>([
  [true, 'booking', { hasPro: true }],
  [true, 'request', { byHand: true }],
  // Gives way to the new job.
  [false, 'booking', {}],
  // The new request replaces the job, too.
  [false, 'pro_request', { hasPro: true }],
])('says (%j) that a job stays if a new %s replaces the request to move it: %j', (stays, kind, job) => {
  const availability_request = {
    frequency: 'once',
    service_type_details: { key: CLEANING },
    request_times: [{ date: '2027-01-05' }],
    replaced_booking_ids: [7],
  };
  const card = { template_data: { request_type: 'pending', availability_request } } as JobCard;
  // `day` comes after the spread so that the job is always on January 7, outside the draft's day.
  // That leaves the request as the only result.
  const [other] = othersLike(draftOf(kind, 150), [card, cardOf({ ...job, day: '01-07' })]);
  expect(other).toMatchObject({ start: '2027-01-05', stays: stays ? '2027-01-07T11:00' : undefined });
});

it('tells a moved job from the others of its plan', () => {
  // Both bookings share plan 3, so a booking id has to take precedence over the plan id to single
  // one out.
  const cards = [7, 8].map(
    (id) => ({ template_data: { booking: { id, plan_id: 3 } } }) as unknown as JobCard,
  );
  expect(cardsOf({ planId: 3, bookingId: 8 }, cards)).toEqual([cards[1]]);
  expect(cardsOf({ planId: 3 }, cards)).toEqual(cards);
});

// Pro 9 owns no plan, so the first matching one, 1, is found; pro 6 owns plan 2. No card has
// category 2, so the last row finds nothing.
it.each([
  ['of another pro', 1, 9, 1],
  ['of the pro before that of another', 1, 6, 2],
  ['for no other work', 2, 6, undefined],
])('finds the plan %s', (_, categoryId, proId, found) => {
  const plans = [5, 6].map((id, index) => ({
    id: index + 1,
    plan_frequency: 'every_week',
    team: { owner: { id } },
  }));
  // Comes first and has a matching card with `plan_id` 0, so only its frequency keeps it from
  // being the fallback.
  const single = { id: 0, plan_frequency: 'once', team: null };
  const cards = [0, 1, 2].map((plan_id) => ({
    template_data: { booking: { plan_id }, job: { service_type_details: { service_category: { id: 1 } } } },
  }));
  const plan = currentPlan([single, ...plans] as Plan[], cards as JobCard[], { categoryId, proId });
  expect(plan?.id).toBe(found);
});
