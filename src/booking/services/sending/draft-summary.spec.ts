import type { BookingDetails } from '~/models/booking-details';
import { lossOf } from './draft-summary';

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
