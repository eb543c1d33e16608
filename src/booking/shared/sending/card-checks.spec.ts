import type { JobCard } from '~/models/job-card';
import type { JobProgress } from '~/models/job-progress';
import type { BookingDraft } from './booking-draft';
import { othersLike } from './card-checks';

const CLEANING = 'regular_cleaning.two_and_a_half_hours';

interface Other {
  /** "MM-dd". */
  day?: string;
  key?: string;
  progress?: JobProgress;
  hasPro?: boolean;
  byHand?: boolean;
  /** A request may be done until then. */
  until?: string;
}

const cardOf = ({ day = '01-05', key = CLEANING, progress = 'scheduled', hasPro, byHand, until }: Other) => {
  const service = { key, name: '2.5 hour cleaning', duration_in_minutes: 150 };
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

/** For January 5. */
const draftOf = (kind: 'booking' | 'request', duration: number) => {
  const start = { preferred_start_date: '2027-01-05', preferred_start_time: '12:00' };
  const window = { start_date_no_earlier_than: '2027-01-05', end_date_no_later_than: '2027-01-05' };
  const booking = kind === 'booking' ? start : window;
  return { kind, addressId: 1, service: { key: CLEANING, duration }, body: { booking } } as BookingDraft;
};

it.each<[asked: boolean, Other, 'booking' | 'request', minutes?: number]>([
  [true, { hasPro: true }, 'booking'],
  [false, { hasPro: true }, 'request'],
  [false, { hasPro: true, progress: 'on_the_way' }, 'booking'],
  [false, { hasPro: true, day: '01-06' }, 'booking'],
  [false, { hasPro: true, key: 'plumbing.one_hour' }, 'booking'],
  [false, {}, 'request'],
  [true, {}, 'request', 60],
  [true, { byHand: true }, 'request'],
  [true, { byHand: true, hasPro: true, progress: 'homekeeper_no_show' }, 'request'],
  [true, { byHand: true, day: '01-03', until: '01-05' }, 'booking'],
])('asks %j about %j, where a %s is added', (asked, other, kind, minutes = 150) => {
  expect(othersLike(draftOf(kind, minutes), [cardOf(other)])).toHaveLength(asked ? 1 : 0);
});
