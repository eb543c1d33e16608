import { FormArray } from '@angular/forms';
import type { RequestTimeBlock, TimeRange } from '../booking-payloads';
import {
  type RangeRules,
  type TimeRangeGroup,
  addTimeRange,
  nextTimeRange,
  rangeEndTimes,
  rangeStartTimes,
} from '../times/range-rules';
import { requestableDates } from '../requestable-dates';

/** The days without those that have passed. Times that their field doesn't offer become empty. */
export function offeredDays(rules: RangeRules, days: readonly RequestTimeBlock[]): RequestTimeBlock[] {
  const offered = (times: { value: string }[], time: string) =>
    times.some(({ value }) => value === time) ? time : '';
  return days
    .filter(({ date }) => date >= rules.clock.today)
    .map(({ date, times }) => ({
      date,
      times: times.map(({ start_time, end_time }) => ({
        start_time: offered(rangeStartTimes(rules, date), start_time),
        end_time: offered(rangeEndTimes(rules, start_time), end_time),
      })),
    }));
}

/** Whether every range is long enough for the job, and touches no other. True without ranges. */
export function areValidDays(rules: RangeRules, days: readonly RequestTimeBlock[]): boolean {
  return offeredDays(rules, days).every(({ times }) =>
    rangeFields(rules, times).every(({ controls }) => controls.start_time.valid && controls.end_time.valid),
  );
}

/** Ticks a day. Nothing changes if it is already ticked, can't be requested, or has no time left. */
export function withDay(
  rules: RangeRules,
  days: readonly RequestTimeBlock[],
  date: string,
): RequestTimeBlock[] {
  const isOpen =
    !days.some((day) => day.date === date) &&
    requestableDates(rules.clock.today).some((day) => day.date === date);
  const range = isOpen && nextTimeRange(rules, date, []);
  return range ? withRanges(days, date, [range]) : [...days];
}

/** Sets the ranges of a day, and sorts the days. A day without ranges is removed. */
export function withRanges(
  days: readonly RequestTimeBlock[],
  date: string,
  times: TimeRange[],
): RequestTimeBlock[] {
  return [...days.filter((day) => day.date !== date), ...(times.length ? [{ date, times }] : [])].sort(
    (one, other) => one.date.localeCompare(other.date),
  );
}

/** The fields for the ranges of a day, with their errors. */
export function rangeFields({ duration }: RangeRules, ranges: readonly TimeRange[]): TimeRangeGroup[] {
  const fields = new FormArray<TimeRangeGroup>([]);
  for (const range of ranges) addTimeRange(range, fields, duration);
  return fields.controls;
}
