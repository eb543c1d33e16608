import { isoDay } from '~/core/format/days';
import { jobMenuEntries, linkedJob } from './link-entries';

it.each<[string, number, string, boolean]>([
  ['before the listed days', -10, 'scheduled', true],
  ['after the listed days', 45, 'scheduled', false],
  ['cancelled, after the listed days', 45, 'client_cancelled', true],
])('tells whether a linked job is past: %s', (_, days, job_progress, isPastJob) => {
  const job_data = { id: 7, job_progress, start_datetime_local: `${isoDay(days)}T10:00:00` };
  const linked = linkedJob({ id: 1, attachment_id: 2, job_data });
  expect(jobMenuEntries([], [linked], isoDay())).toMatchObject([{ checked: true, isPastJob }]);
});
