import { type FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import { minutesOf } from '~/core/format/times';
import { CustomValidators } from '~/core/forms/custom-validators';
import type { SelectItem } from '~/models/select-item';
import { selectTimeOpts, veskJobRangesOpts } from '../../shared/time-options';
import type { TimeRange } from '../booking-payloads';
import type { PropertyClock } from './booking-days';

/** What decides which times can be offered to one pro. */
export interface RangeRules {
  clock: PropertyClock;
  /** How many minutes the service takes. No range may be shorter. */
  duration: number;
  /** Private pros can be asked for any half hour, and others only for the platform's start times. */
  isPrivate: boolean;
}

export type TimeRangeGroup = FormGroup<Record<keyof TimeRange, FormControl<string>>>;

const USUAL_RANGE: TimeRange = { start_time: '08:00', end_time: '21:30' };
/** How many minutes ahead a range of today must start. */
const NOTICE = 30;

export function rangeStartTimes(rules: RangeRules, date: string): SelectItem<string>[] {
  const { today, minutes } = rules.clock;
  return timesOf(rules).filter(({ value }) =>
    date === today ? minutesOf(value) > minutes + NOTICE : date > today,
  );
}

export function rangeEndTimes(rules: RangeRules, start: string): SelectItem<string>[] {
  const shortest = rules.isPrivate ? 1 : rules.duration;
  return start ? timesOf(rules).filter(({ value }) => minutesOf(value) >= minutesOf(start) + shortest) : [];
}

/** The end for a new start: the first offered time by which the job is done. Empty if there is none. */
export function rangeEndFor(rules: RangeRules, start: string): string {
  return (
    timesOf(rules).find(({ value }) => minutesOf(value) >= minutesOf(start) + rules.duration)?.value ?? ''
  );
}

/** The next range for a day: at first the whole day, and then one as long as the job. Null if no time is left. */
export function nextTimeRange(
  rules: RangeRules,
  date: string,
  ranges: readonly TimeRange[],
): TimeRange | null {
  const last = ranges.at(-1);
  const start = rangeStartTimes(rules, date).find(({ value }) => {
    if (last) return value > (last.end_time || last.start_time);
    return date === rules.clock.today || value >= USUAL_RANGE.start_time;
  })?.value;
  const end = start && rangeEndFor(rules, start);
  if (!start || !end) return null;
  return { start_time: start, end_time: last || end > USUAL_RANGE.end_time ? end : USUAL_RANGE.end_time };
}

/** Adds the fields of a range to those of its day. They show an error if the range is too short, or touches another. */
export function addTimeRange(range: TimeRange, ranges: FormArray<TimeRangeGroup>, minimum = 30): void {
  const field = (time: string) =>
    new FormControl(time, { nonNullable: true, validators: Validators.required });
  const group = new FormGroup({ start_time: field(range.start_time), end_time: field(range.end_time) });
  ranges.push(group);
  group.setValidators(CustomValidators.timeRangesValidation(ranges.controls, minimum));
  group.updateValueAndValidity();
}

function timesOf({ isPrivate }: RangeRules): SelectItem<string>[] {
  return isPrivate ? selectTimeOpts() : veskJobRangesOpts();
}
