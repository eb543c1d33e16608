import { isoDay } from '~/core/format/days';
import type { CalendarJob } from '~/models/calendar-job';
import type { IssueReport } from '~/models/issue-report';
import type { DueMaintenance } from '~/models/maintenance-instance';
import { happeningsOf, timelineOf } from './timeline';

const job = (day: number, more?: Partial<CalendarJob>) =>
  ({ date: isoDay(day), service_name: 'Turnover', ...more }) as CalendarJob;
const lines = (records: Parameters<typeof happeningsOf>[0]) =>
  timelineOf(happeningsOf(records)).map(({ title, date }) => `${date}: ${title}`);

it('keeps today and the five events on each side that are closest to it', () => {
  const shown = lines({ jobs: [6, 5, 4, 3, 2, 1, 0, 0, -1, -2, -3, -4, -5, -6].map((day) => job(day)) });
  expect([shown.length, shown[0], shown.at(-1)]).toEqual([12, '5 days ago: Turnover', 'In 5 days: Turnover']);
});

it('names jobs, tasks and upkeep, in this order on one day', () => {
  const tomorrow = isoDay(1);
  const records = {
    maintenances: [
      { due_date: tomorrow, room_object: { name: 'Furnace' } },
      { due_date: tomorrow, room_object: null },
      { due_date: 'soon' },
    ] as DueMaintenance[],
    issues: [
      { type_display_name: 'Leak', status: 'done', resolved_at: isoDay(-1), due_date: tomorrow },
      { status: 'done', due_date: tomorrow },
      { status: 'reported' },
    ] as IssueReport[],
    jobs: [job(0, { job_progress: 'client_cancelled' }), job(1, { service_name: '' })],
  };
  expect(lines(records)).toEqual([
    'Yesterday: Leak resolved',
    'Tomorrow: Cleaning',
    'Tomorrow: Issue due',
    'Tomorrow: Furnace due',
    'Tomorrow: Maintenance due',
  ]);
});
