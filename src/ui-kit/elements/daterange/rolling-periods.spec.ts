import type { DateRange } from './date-range';
import { rollingPeriod } from './rolling-periods';

afterEach(() => vi.useRealTimers());

it.each<[DateRange, string | null, string | null]>([
  [{ customStringSelect: 'today' }, '2026-03-31', '2026-03-31'],
  [{ customStringSelect: 'last_week' }, '2026-03-24', '2026-03-31'],
  [{ customStringSelect: 'last_month', start: '2026-02-01', end: '2026-02-28' }, '2026-02-28', '2026-03-31'],
  [{ customStringSelect: 'all_time' }, null, null],
  [
    { customStringSelect: 'custom', start: new Date(2026, 4, 1, 0, 0), end: new Date(2026, 4, 3, 23, 59) },
    '2026-05-01',
    '2026-05-03',
  ],
])('on March 31, %j is from %s until %s', (range, from, until) => {
  vi.useFakeTimers({ now: new Date(2026, 2, 31, 10) });
  expect(rollingPeriod(range)).toEqual({ from, until });
});

it('"Today" covers the present day at each property, however far away', () => {
  vi.useFakeTimers({ now: new Date('2026-03-31T10:30:00Z') });
  const properties = [{ timezone: 'Pacific/Kiritimati' }, { timezone: 'Pacific/Pago_Pago' }];
  expect(rollingPeriod({ customStringSelect: 'today' }, properties)).toEqual({
    from: '2026-03-30',
    until: '2026-04-01',
  });
});
