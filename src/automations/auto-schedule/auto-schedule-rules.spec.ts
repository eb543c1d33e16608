import { describe, expect, it } from 'vitest';
import { getCleaningOptions } from './auto-schedule-options';
import { changeOf, checkTimeRange, defaultValues, jobsList, nextJob } from './auto-schedule-rules';

const items = getCleaningOptions().slice(0, 3);
const [short = '', middle = '', long = ''] = items.map(({ value }) => value);
const on = { ...defaultValues(items), automaticBooking: true };

describe('auto-schedule', () => {
  it.each([
    [{ endTime: '14:00' }, '5.5 hours apart for 4 hour jobs.'],
    [{ endTime: '14:00', jobs: [middle, short] }, '4 hours apart for 2.5 hour jobs.'],
    [{ endTime: '14:00', jobs: [short, long] }, undefined],
    [{ endTime: '14:00', automaticBooking: false }, undefined],
    [{ endTime: '16:00' }, undefined],
  ])('with %o asks for %s', (change, wanted) => {
    expect(checkTimeRange({ ...on, ...change }).split('at least ')[1]).toBe(wanted);
  });

  it('offers a job that no field has chosen, and none if all are chosen', () => {
    expect([nextJob([short], items, 0), nextJob([short, middle, long], items, 0)]).toEqual([middle, '']);
  });

  it('names and sends each job once', () => {
    const jobs = [long, '', short, long, middle];
    expect(jobsList(jobs, items)).toBe('4 Hour Cleaning, 1 Hour Cleaning and 2.5 Hour Cleaning');
    expect(changeOf({ ...on, jobs }, items, [1]).bookable_service_keys).toBe(`${long},${short},${middle}`);
  });
});
