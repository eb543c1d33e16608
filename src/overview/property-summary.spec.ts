import { isoDay } from '~/core/format/days';
import type { CalendarJob } from '~/models/calendar-job';
import type { IssueReport } from '~/models/issue-report';
import type { JobCard } from '~/models/job-card';
import { type PropertyRecords, jobsBeyondCalendar, summarize } from './property-summary';

const job = (id: number, day: number, more?: Partial<CalendarJob>) =>
  ({
    id,
    date: isoDay(day),
    start_time: '11:00',
    service_name: `Cleaning ${id}`,
    service_category: 'regular_cleaning',
    job_progress: day < 0 ? 'completed' : 'scheduled',
    is_private: true,
    homekeeper_jobs: [{ id, homekeeper: { id, name: 'Ana Reis' } }],
    ...more,
  }) as CalendarJob;
const known = (records: Partial<PropertyRecords>): PropertyRecords => ({
  isComplete: true,
  jobs: [],
  stays: [],
  cards: [],
  issues: [],
  items: [],
  maintenances: [],
  ...records,
});
const ref = ({ id, date, is_private }: CalendarJob) => ({ id, date, is_private });

it('says what is known before the property itself has answered, and no more', () => {
  const calledOff = job(1, 0, { job_progress: 'client_cancelled' });
  const { nextJob, lastJob, timeline } = summarize(
    known({ isComplete: false, jobs: [calledOff, job(2, 1)] }),
  );
  expect(nextJob).toMatchObject({ service: 'Cleaning 2', text: 'tomorrow, 11 AM · Ana Reis' });
  expect([lastJob, timeline]).toEqual([undefined, []]);
});

it('takes a job beyond the calendar from its card', () => {
  const far = job(30, 90);
  const summary = { next_job: ref(far), last_job: null, unpaid_invoices_count: 0 };
  expect(jobsBeyondCalendar({ summary, jobs: [job(1, -2)] })).toEqual([30]);
  const card = {
    id: 'cleaning-30',
    template_data: { job: { type: { name: 'Deep clean' } }, homekeepers: [{ name: 'Lee Sandoval' }] },
  } as JobCard;
  const { nextJob, lastJob } = summarize(known({ summary, cards: [card] }));
  expect(nextJob).toMatchObject({ id: 30, service: 'Deep clean' });
  expect(nextJob?.text).toMatch(/ · Lee Sandoval$/);
  expect(lastJob).toBeNull();
});

it('keeps the five events on each side that are closest to today', () => {
  const jobs = [-7, -6, -5, -4, -3, -2, 0, 0, 1, 2, 3, 4, 5, 6].map((day, id) => job(id, day));
  const issues = [
    { title: 'Tap drips', status: 'reported', due_date: isoDay(-1) },
    { title: 'Lamp', status: 'done', resolved_at: isoDay(-30), due_date: isoDay(1) },
  ] as IssueReport[];
  const { timeline } = summarize(known({ jobs, issues }));
  expect(timeline.map(({ title, date }) => `${title} ${date}`)).toEqual([
    ...['Cleaning 2 5 days ago', 'Cleaning 3 4 days ago', 'Cleaning 4 3 days ago', 'Cleaning 5 2 days ago'],
    'Tap drips: due yesterday',
    ...['Cleaning 6 today', 'Cleaning 7 today', 'Cleaning 8 tomorrow'],
    ...['Cleaning 9 in 2 days', 'Cleaning 10 in 3 days', 'Cleaning 11 in 4 days', 'Cleaning 12 in 5 days'],
  ]);
});
