import { isoDay } from '~/core/format/days';
import type { Address } from '~/models/address';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { IssueReport } from '~/models/issue-report';
import { standingOf } from './property-standing';

const cleaning = {
  service_category: 'regular_cleaning',
  start_time: '11:00',
  date: isoDay(),
  job_progress: 'scheduled',
  homekeeper_jobs: [{ id: 1, homekeeper: { id: 2, name: 'Ana Reis' } }],
} as CalendarJob;
const stay = (reservation_status: string) =>
  ({
    reservation_status,
    check_in_date: isoDay(),
    check_out_date: reservation_status === 'check_out' ? isoDay() : isoDay(1),
    check_in_time: '16:00',
    check_out_time: '11:00',
  }) as CalendarReservation;
const issue = (title: string, urgency: string) => ({ title, urgency }) as IssueReport;

const turnover = [stay('check_out'), stay('check_in')];

it.each([
  {
    what: 'guests leave, the house is cleaned, others arrive',
    happenings: { jobs: [cleaning], stays: turnover },
    says: [undefined, 'Check-out 11 AM · Cleaning 11 AM · Check-in 4 PM', 'Cleaning 11 AM'],
  },
  {
    what: 'the customer has called the cleaning between two stays off',
    happenings: { jobs: [{ ...cleaning, job_progress: 'client_cancelled' as const }], stays: turnover },
    says: ['No cleaning', 'Check-out 11 AM · Check-in 4 PM', 'No cleaning'],
  },
  {
    what: 'nobody has taken the job yet',
    happenings: { jobs: [{ ...cleaning, homekeeper_jobs: [] }] },
    says: ['Finding a pro', 'Cleaning 11 AM', 'Finding a pro'],
  },
  {
    what: 'the pro does not come, and something is broken',
    happenings: {
      jobs: [{ ...cleaning, job_progress: 'homekeeper_cancelled' as const }],
      issues: [issue('Tap drips', 'normal'), issue('Broken window', 'high')],
    },
    says: ['No pro yet', 'Cleaning 11 AM', 'No pro yet'],
  },
  {
    what: 'an emergency comes before all',
    happenings: {
      jobs: [{ ...cleaning, job_progress: 'homekeeper_cancelled' as const }],
      issues: [issue('Loose handle', 'low'), issue('Gas smell', 'emergency')],
    },
    says: ['Emergency', 'Cleaning 11 AM', 'Emergency'],
  },
  {
    what: 'guests stay, and what is broken can wait',
    happenings: { stays: [stay('stay')], issues: [issue('Loose handle', 'low')] },
    says: [undefined, 'Guests until tomorrow', 'Guests until tomorrow'],
  },
  {
    what: 'all is quiet until the next job',
    happenings: { coming: [{ ...cleaning, date: isoDay(1) }] },
    says: [undefined, 'Cleaning tomorrow, 11 AM', undefined],
  },
])('$what', ({ happenings, says }) => {
  const property = { id: 1, address1: '1 Elm Street' } as Address;
  const standing = standingOf(property, { jobs: [], stays: [], coming: [], issues: [], ...happenings });
  expect([standing.alert?.tag, standing.now, standing.note]).toEqual(says);
});
