import { DateTime } from 'luxon';
import type { DateRange } from './date-range';
import { rollingPeriod } from './rolling-periods';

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
  expect(rollingPeriod(range, DateTime.local(2026, 3, 31))).toEqual({ from, until });
});
