import type { BookingDetails } from '~/models/booking-details';
import type { JobCard } from '~/models/job-card';
import type { Frequency } from '../frequencies';
import { jobLossOf, lossOf } from './draft-summary';

const STAYS = 'The job on Jan 10 stays until Omar says yes.';
const ENDS = 'This cancels the job on Jan 10 and asks Omar for a new time.';

it.each<
  [
    state: string,
    job: { pros?: object[]; search?: string; request?: string; isBetweenGuests?: boolean },
    told: string,
  ]
>([
  ['has a pro', { pros: [{ id: 1 }] }, STAYS],
  ['has lost its pro and looks for another', { search: 'initiated' }, STAYS],
  ['is requested, but not taken yet', { request: 'pending' }, ENDS],
  ['auto-schedule has requested between guests', { request: 'pending', isBetweenGuests: true }, STAYS],
  ['was requested in vain', { request: 'failed' }, ''],
])('tells what happens if one pro is asked to move a job that %s', (_, job, told) => {
  const details = {
    booking: {
      is_between_guests: job.isBetweenGuests,
      current_job: { start_datetime_local: '2027-01-10T11:00', homekeepers: job.pros ?? [] },
    },
    job_request_status: job.request,
    substitute_search: { status: job.search },
  } as unknown as BookingDetails;
  expect(lossOf(details, { name: 'Omar', isOne: true })).toBe(told);
});

it.each<[frequency: Frequency, starts: string[], told: string]>([
  ['once', ['2027-01-10'], 'This cancels all coming jobs of the plan.'],
  ['every_week', ['2027-01-10'], ''],
  ['every_week', ['2027-01-11'], '1 job of the current plan before then is cancelled.'],
  ['twice_a_week', ['2027-01-27', '2027-01-25'], '3 jobs of the current plan before then are cancelled.'],
])('tells which jobs of a plan end if it moves %s to %s', (frequency, starts, told) => {
  const card = (day: string, job_progress = 'scheduled', plan_id = 7) => ({
    template_data: { booking: { plan_id }, job: { job_progress, start_datetime_local: `${day}T11:00` } },
  });
  const cards = [
    card('2027-01-08', 'homekeeper_no_show'),
    card('2027-01-09', 'on_the_way'),
    card('2027-01-09', 'scheduled', 8),
    ...['2027-01-10', '2027-01-17', '2027-01-24', '2027-01-31'].map((day) => card(day)),
  ] as JobCard[];
  const moved = {
    frequency,
    starts: starts.map((date) => ({ date })),
    clock: { today: '2027-01-09', minutes: 0 },
  };
  expect(jobLossOf(7, cards, moved)).toBe(told);
});
