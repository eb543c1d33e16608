import { minutesOf } from '~/core/format/times';
import { clockAt, formatDateForAPI, getBookJobStartDate } from './booking-days';
import { nextTimeRange } from './range-rules';
import {
  changeWindow,
  firstWindow,
  formerWindow,
  isIssueWithSelectedTimes,
  offeredWindow,
} from './window-rules';

const [TODAY, TOMORROW] = ['2025-02-20', '2025-02-21'];
const at = (time: string) => ({ today: TODAY, minutes: minutesOf(time) });
const windowOf = (start: string, finish: string, first = TOMORROW, last = first) => ({
  start_date_no_earlier_than: first,
  start_time_no_earlier_than: start,
  end_date_no_later_than: last,
  end_time_no_later_than: finish,
});

it.each([
  ['2025-02-21T03:49:59Z', 'America/Los_Angeles', '2025-02-21'],
  ['2025-02-21T03:50:00Z', 'America/Los_Angeles', '2025-02-22'],
  ['2025-02-20T15:30:00Z', 'Asia/Tokyo', '2025-02-22'],
])('at %s a job in %s can be booked from %s', (now, zone, first) => {
  expect(getBookJobStartDate(clockAt(zone, Date.parse(now)))).toBe(first);
});

it('reads the days of fields and page values', () => {
  const days = ['2026-12-20', '2026-12-20T23:30:00-08:00', '12-20-2026', new Date(2026, 11, 20), 'tomorrow'];
  expect(days.map(formatDateForAPI)).toEqual([...Array<string>(4).fill('2026-12-20'), '']);
});

it.each([
  ['06:00', 60, windowOf('08:00', '18:30', TODAY)],
  ['10:50', 60, windowOf('12:30', '18:30', TODAY)],
  ['16:00', 240, windowOf('17:00', '23:00', TODAY)],
  ['18:30', 240, windowOf('08:00', '18:30', TOMORROW)],
])('at %s the window for %i minutes begins with the first time left', (now, duration, window) => {
  const rules = { clock: at(now), duration, isFlexible: false };
  expect(firstWindow(rules)).toEqual(window);
  expect(offeredWindow(rules, window)).toEqual(window);
});

it.each([
  ['10:00', windowOf('10:30', '16:00', TODAY)],
  ['11:25', windowOf('12:00', '16:00', TODAY)],
  ['15:10', windowOf('08:00', '18:30', TOMORROW)],
])('at %s a window until 4:00pm is offered anew while it has room, else another day', (now, offered) => {
  const rules = { clock: at(now), duration: 60, isFlexible: true };
  expect(formerWindow(rules, windowOf('10:30', '16:00', TODAY), { date: TOMORROW })).toEqual(offered);
});

it('clears one end of a window when the other end moves past it', () => {
  const [fixed, flexible] = [
    { clock: at('09:00'), isFlexible: false },
    { clock: at('09:00'), isFlexible: true },
  ];
  const window = windowOf('11:00', '14:00');
  expect(changeWindow(flexible, window, { start_time_no_earlier_than: '15:30' })).toEqual(
    windowOf('15:30', ''),
  );
  expect(changeWindow(fixed, window, { end_time_no_later_than: '10:00' })).toEqual(windowOf('', '10:00'));
  expect(changeWindow(flexible, window, { end_time_no_later_than: '10:00' })).toEqual(
    windowOf('11:00', '10:00'),
  );
  expect(offeredWindow(fixed, windowOf('08:00', '14:00', TODAY))).toEqual(windowOf('', '14:00', TODAY));
});

it('resets the hours for another day, unless somebody has changed them', () => {
  const rules = { clock: at('19:00'), isFlexible: false };
  const change = { start_date_no_earlier_than: TOMORROW };
  expect(changeWindow(rules, windowOf('20:00', '23:00', TODAY), change)).toEqual(windowOf('08:00', '18:30'));
  expect(changeWindow(rules, windowOf('21:30', '23:00', TODAY), change)).toEqual(windowOf('21:30', '23:00'));
});

it.each([
  ['08:00', '10:30', 60, false],
  ['08:00', '10:00', 60, true],
  ['08:00', '12:00', 150, false],
  ['08:00', '11:30', 150, true],
  ['08:00', '13:30', 240, false],
  ['08:00', '13:00', 240, true],
  ['07:30', '18:00', 60, true],
  ['08:00', '23:30', 60, true],
])('%s to %s for %i minutes is too narrow for new pros: %s', (start, finish, duration, isIssue) => {
  expect(isIssueWithSelectedTimes(windowOf(start, finish), duration)).toBe(isIssue);
});

it.each<[string, boolean, number, string, string | null, string | null]>([
  [TOMORROW, true, 150, '12:00', null, '08:00-21:30'],
  [TOMORROW, true, 150, '12:00', '10:00', '10:30-13:00'],
  [TOMORROW, false, 120, '12:00', '11:00', '12:30-15:30'],
  [TOMORROW, true, 150, '12:00', '21:30', null],
  [TODAY, false, 60, '12:00', null, '14:00-21:30'],
  [TODAY, true, 60, '21:15', null, '22:00-23:00'],
  [TODAY, false, 60, '20:00', null, null],
  [TODAY, true, 60, '23:45', null, null],
])(
  'adds on %s (private: %s, %i minutes, at %s) after %s the range %s',
  (date, isPrivate, duration, now, end, added) => {
    const before = end ? [{ start_time: '08:00', end_time: end }] : [];
    const range = nextTimeRange({ clock: at(now), duration, isPrivate }, date, before);
    expect(range && `${range.start_time}-${range.end_time}`).toBe(added);
  },
);
