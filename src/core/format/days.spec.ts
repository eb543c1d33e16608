import { computed } from '@angular/core';
import { followTime } from './current-time';
import { dayText, daysFromToday, distanceText, earliestToday, isoDay } from './days';

describe('days seen late on Sunday, March 8, 2026, when the clocks have changed', () => {
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 2, 8, 23, 30) }));
  afterEach(() => vi.useRealTimers());

  it.each([
    ['Mar 8, 2026', 0, 'Today', 'Mar 8'],
    ['2026-03-09', 1, 'Tomorrow', 'Mar 9'],
    ['Mar 7, 2026', -1, 'Yesterday', 'Mar 7'],
    ['2026-03-15', 7, 'In 7 days', 'Mar 15'],
    ['Mar 22, 2026', 14, 'In 1 week', 'Mar 22'],
    ['Mar 23, 2026', 15, 'In 2 weeks', 'Mar 23'],
    ['2026-04-07', 30, 'In 3 weeks', 'Apr 7'],
    ['2026-04-08', 31, 'In 4 weeks', 'Apr 8'],
    ['Dec 31, 2025', -67, '67 days ago', 'Dec 31'],
    // A moment counts as its day in the device's time zone.
    [new Date(2026, 2, 9, 0, 10).toISOString(), 1, 'Tomorrow', 'Mar 9'],
  ])('%s', (text, days, distance, day) => {
    expect([daysFromToday(text), distanceText(days), dayText(text)]).toEqual([days, distance, day]);
  });

  it('counts days from today, forwards and back', () => {
    expect([isoDay(), isoDay(1), isoDay(-8)]).toEqual(['2026-03-08', '2026-03-09', '2026-02-28']);
  });

  it("uses a property's calendar if its time zone is known", () => {
    vi.setSystemTime('2026-03-09T06:30:00Z');
    const [sanDiego, tokyo] = ['America/Los_Angeles', 'Asia/Tokyo'];
    expect([isoDay(0, sanDiego), isoDay(1, tokyo), isoDay(0, 'Moon/Base')]).toEqual([
      '2026-03-08',
      '2026-03-10',
      isoDay(),
    ]);
    expect(daysFromToday('Mar 9, 2026', sanDiego)).toBe(1);
    expect(daysFromToday('2026-03-09T07:10:00Z', sanDiego)).toBe(1);
    expect(earliestToday([{ timezone: tokyo }, { timezone: sanDiego }])).toBe('2026-03-08');
  });

  it('moves on at midnight while a page stays open', () => {
    followTime();
    const distance = computed(() => distanceText(daysFromToday('2026-03-09')));
    expect(distance()).toBe('Tomorrow');
    vi.advanceTimersByTime(31 * 60_000);
    expect(distance()).toBe('Today');
  });
});
