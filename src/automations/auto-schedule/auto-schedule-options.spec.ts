import { describe, expect, it } from 'vitest';
import { getAutomaticBookingTimes, getCleaningHours } from './auto-schedule-options';

describe('auto-schedule options', () => {
  it.each([
    [null, null, ['07:00', '22:00'], ['07:00', '22:00']],
    ['09:00', '17:00', ['07:00', '16:30'], ['09:30', '22:00']],
  ])('from %s to %s leaves room for the other end', (from, to, starts, ends) => {
    const { start, end } = getAutomaticBookingTimes(from, to);
    expect([start, end].map((times) => [times[0]?.value, times.at(-1)?.value])).toEqual([starts, ends]);
  });

  it.each([
    ['handyman.one_hour', '1:00'],
    ['regular_cleaning.two_and_a_half_hours', '2:30'],
    ['regular_cleaning.four_hours', '4:00'],
  ])('%s takes %s', (key, hours) => expect(getCleaningHours(key)).toBe(hours));
});
