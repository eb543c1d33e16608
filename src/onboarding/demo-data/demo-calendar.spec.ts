import { demoCalendar } from './demo-calendar';

describe('The calendar of the example', () => {
  // Monday noon. The clocks changed the day before.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 9, 12) }));
  afterEach(() => vi.useRealTimers());

  it.each([
    {
      kind: 'rental',
      jobs: [
        'Mar 9 Pool Cleaning completed',
        'Mar 9 2.5 hour cleaning in_progress',
        'Mar 9 2.5 hour cleaning in_progress',
        'Mar 9 2.5 hour cleaning request_waiting_reply',
        'Mar 10 2.5 hour cleaning scheduled',
        'Mar 10 Trash Out scheduled',
      ],
    },
    {
      kind: 'company',
      jobs: [
        'Mar 9 Trash Out completed',
        'Mar 9 Office Cleaning scheduled',
        'Mar 10 Office Cleaning scheduled',
      ],
    },
    { kind: 'regular', jobs: ['Mar 10 2.5 hour cleaning scheduled'] },
  ] as const)('lies around today: $kind', ({ kind, jobs }) => {
    const days = demoCalendar(kind, { start: '2026-03-09', end: '2026-03-10' });
    const texts = days.flatMap(({ date, jobs = [] }) =>
      jobs.map((job) => `${date.replace(', 2026', '')} ${job.service_name} ${job.job_progress}`),
    );
    expect(texts).toEqual(jobs);
  });

  it('has a rental cleaned on each day on which guests leave', () => {
    const days = demoCalendar('rental', { start: '2025-12-20', end: '2026-03-09' });
    const departures = days.flatMap(({ date, jobs = [], reservations = [] }) =>
      reservations
        .filter(({ reservation_status }) => reservation_status === 'check_out')
        .map(({ address_id, check_out_date }) => ({
          isDated: check_out_date === date,
          isCleaned: jobs.some(
            (job) => job.address_id === address_id && job.service_category === 'regular_cleaning',
          ),
        })),
    );
    expect(departures.length).toBeGreaterThan(80);
    expect(departures.filter(({ isDated, isCleaned }) => !isDated || !isCleaned)).toEqual([]);
  });
});
