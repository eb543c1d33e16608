import { describe, expect, it } from 'vitest';
import { areValidDays, withDay } from './day-ranges';

const rules = { clock: { today: '2030-05-06', minutes: 12 * 60 }, duration: 150, isPrivate: true };
const day = (date: string, ...ranges: string[]) => ({
  date,
  times: ranges.map((range) => ({ start_time: range.slice(0, 5), end_time: range.slice(6) })),
});

describe('the days offered to a pro', () => {
  it.each([
    [day('2030-05-07', '08:00-10:30', '11:00-14:00'), true],
    [day('2030-05-07', '08:00-10:00'), false],
    [day('2030-05-07', '08:00-10:30', '10:30-14:00'), false],
    [day('2030-05-07', '11:00-14:00', '08:00-10:30'), false],
    [day('2030-05-06', '12:30-18:00'), false],
  ])('%j is valid: %s', (offered, isValid) => {
    expect(areValidDays(rules, [offered])).toBe(isValid);
  });

  it('ticks a day once, in its place, and only within four weeks', () => {
    const days = ['2030-05-09', '2030-05-06', '2030-05-09', '2030-06-03', '2030-05-05'].reduce(
      (ticked, date) => withDay(rules, ticked, date),
      [] as ReturnType<typeof withDay>,
    );
    expect(days).toEqual([day('2030-05-06', '13:00-21:30'), day('2030-05-09', '08:00-21:30')]);
  });
});
