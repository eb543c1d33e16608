import { clockText, dayText, daysFromToday, distanceText, isoDay } from './days';

describe('days seen late on Sunday, March 8, 2026, when the clocks have changed', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 8, 23, 30) }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['Mar 8, 2026', 0, 'today', 'today'],
    ['2026-03-09', 1, 'tomorrow', 'tomorrow'],
    ['Mar 7, 2026', -1, 'yesterday', 'yesterday'],
    ['2026-03-15', 7, 'in 7 days', 'Sun, Mar 15'],
    ['Mar 22, 2026', 14, 'in 2 weeks', 'Sun, Mar 22'],
    ['Dec 31, 2025', -67, '67 days ago', 'Wed, Dec 31'],
    // A moment counts on the day that it has here.
    [new Date(2026, 2, 9, 0, 10).toISOString(), 1, 'tomorrow', 'tomorrow'],
  ])('%s', (text, days, distance, day) => {
    expect([daysFromToday(text), distanceText(days), dayText(text)]).toEqual([days, distance, day]);
  });

  it('counts on from today', () => {
    expect([isoDay(), isoDay(1), isoDay(-8)]).toEqual(['2026-03-08', '2026-03-09', '2026-02-28']);
  });
});

it.each([
  ['09:00', '9 AM'],
  ['14:30', '2:30 PM'],
  ['00:05', '12:05 AM'],
])('the clock at %s says %s', (time, text) => expect(clockText(time)).toBe(text));
