import { DateTime } from 'luxon';
import { dateRangeOf } from './date-range';

afterEach(() => vi.useRealTimers());

it.each([
  ['2024-03-13', 'last_week', '2024-03-04', '2024-03-10'],
  ['2024-03-10', 'last_week', '2024-02-26', '2024-03-03'],
  ['2024-03-10', 'next_week', '2024-03-11', '2024-03-17'],
  ['2024-03-31', 'last_month', '2024-02-01', '2024-02-29'],
  ['2024-12-20', 'next_month', '2025-01-01', '2025-01-31'],
  ['2024-02-28', 'tomorrow', '2024-02-29', '2024-02-29'],
  ['2024-02-28', 'monday', '2024-02-28', '2024-02-28'],
])('on %s, "%s" runs from %s to %s', (today, key, start, end) => {
  vi.useFakeTimers({ now: new Date(`${today}T10:00:00`) });
  expect(dateRangeOf(key)).toEqual({
    customStringSelect: key,
    start: DateTime.fromISO(start).startOf('day').toISO(),
    end: DateTime.fromISO(end).endOf('day').toISO(),
  });
});

it('an open period has neither start nor end', () => {
  expect(dateRangeOf('future')).toEqual({ customStringSelect: 'future', start: null, end: null });
});
