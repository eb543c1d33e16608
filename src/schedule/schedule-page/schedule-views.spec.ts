import { job, request, rowsOf, stay, WEEK } from '../calendar/test-events';
import { defaultSlot, layOutDay } from './day/day-layout';
import { listRows, sortListRows } from './list/list-rows';
import { monthDays } from './month/month-days';
import { listPeriod, periodAfter, periodAt, periodBefore } from './schedule-periods';
import { pageSizeOf, placeStays, withPlaceholders } from './week/week-layout';

it.each([
  [periodAt('WEEK_MON_SUN', '2025-03-30'), '2025-03-24', '2025-03-30'],
  [periodBefore('SEVEN_DAYS', periodAt('SEVEN_DAYS', '2025-03-12')), '2025-03-05', '2025-03-11'],
  [periodBefore('WEEK_MON_SUN', WEEK), '2025-03-17', '2025-03-23'],
  [periodBefore('DAY', periodAt('DAY', '2025-03-01')), '2025-02-28', '2025-02-28'],
  [periodAfter('MONTHLY', periodAt('MONTHLY', '2024-01-31')), '2024-02-01', '2024-02-29'],
  [listPeriod({ option: 'last_month' }, '2025-01-31'), '2024-12-01', '2024-12-31'],
  [listPeriod({ option: 'custom' }, '2025-03-12'), '2025-03-01', '2025-03-31'],
])('the period %o', (period, startDate, endDate) => expect(period).toEqual({ startDate, endDate }));

describe('the week', () => {
  it('puts the next guest into the lane that the last one leaves, and an overlapping stay into another', () => {
    const reservations = [stay(1, 20, 26), stay(2, 26, 31), stay(3, 28, 29, { check_in_time: null })];
    const { placed } = placeStays(rowsOf({ reservations })[0]!.reservations, WEEK);
    expect(placed.map(({ start, end, lane }) => [start, end, lane])).toEqual([
      [0, 5, 0],
      [5, 14, 0],
      [8, 11, 1],
    ]);
  });

  it('holds the place of a job that is being booked after the last earlier one', () => {
    const jobs = ['09:00', '14:00'].map((start_time, id) => job(id, 26, { start_time }));
    const cards = withPlaceholders(rowsOf({ jobs })[0]!.jobs, [{ addressId: 1, date: '', time: '10:00' }]);
    expect(cards.map((card) => card?.time)).toEqual(['9:00am', undefined, '2:00pm']);
  });

  it.each([
    [0, 300],
    [150, 2],
    [400, 1],
  ])('three rows with %i jobs have pages of %i', (length, size) => {
    expect(pageSizeOf(rowsOf({ jobs: Array.from({ length }, (_, id) => job(id, 26)) }))).toBe(size);
  });
});

it('lays a day out in half hours from 6am, with what is earlier or later at its edges', () => {
  const rows = rowsOf({
    jobs: [
      job(1, 26, { start_time: '05:30' }, '6:30am'),
      job(2, 26, { start_time: '10:30' }),
      job(3, 26, { start_time: '12:00' }),
      job(4, 26, { start_time: '23:15' }, '1:15am'),
      job(8, 26, { start_time: '20:30' }, '12:30am'),
      job(5, 27, { start_time: '09:30' }),
    ],
    reservations: [stay(6, 24, 26), stay(7, 26, 28)],
  });
  const { jobs, stays } = layOutDay(rows[0]!, '2025-03-26', []);
  expect([...jobs.placed, ...stays.placed].map(({ start, end, lane }) => [start, end, lane])).toEqual([
    [0, 2, 0],
    [9, 14, 0],
    [12, 14, 1],
    [29, 34, 0],
    [32, 34, 1],
    [0, 10, 0],
    [20, 34, 0],
  ]);
  const now = { day: '2025-03-25', hour: 23 };
  expect(['25', '27', '28'].map((day) => defaultSlot(rows, `2025-03-${day}`, now))).toEqual([16, 3, 2]);
});

it('fills a month up to whole weeks, and counts who comes and goes', () => {
  const march = periodAt('MONTHLY', '2025-03-01');
  const reservations = [stay(1, 2, 27), stay(2, 27, 31, { check_out_date: 'Apr 02, 2025' })];
  const day = {
    reservations,
    availability_requests: [request(3, [27])],
    jobs: [job(4, 27, { address_id: 2 })],
  };
  const days = monthDays(march, rowsOf(day, march));
  expect([days.length, days[0]?.fullDate, days[37]?.shortMonth]).toEqual([42, '2025-02-23', 'Apr']);
  expect(days[32]).toMatchObject({ reservationText: '1 in / 1 out', jobs: [{ id: 4 }, { id: 3 }] });
  expect(days[36]?.reservationText).toBe('');
  expect(monthDays(periodAt('MONTHLY', '2026-02-01'), [])).toHaveLength(28);
});

it('lists the latest first, and sorts times by the clock', () => {
  const jobs = [job(1, 26, { start_time: '13:00' }), job(2, 28, { start_time: '10:00' })];
  const rows = listRows(rowsOf({ jobs, availability_requests: [request(3, [27]), request(4, [24])] }));
  const order = (active: string, direction: 'asc' | 'desc' | '') =>
    sortListRows(rows, { active, direction }).map(({ event }) => event.id);
  expect(order('', '')).toEqual([2, 3, 1, 4]);
  expect(order('Time', 'asc')).toEqual([3, 4, 2, 1]);
  expect(order('Date', 'desc')).toEqual([4, 2, 3, 1]);
});
