import { minutesOf, timeLabel, timeOf } from '~/core/format/times';
import type { SelectItem } from '~/models/select-item';

/** The times from `from` to `to`, both included, every `step` minutes. */
export function timesEvery(step: number, from: string, to: string): SelectItem<string>[] {
  const count = Math.floor((minutesOf(to) - minutesOf(from)) / step) + 1;
  return Array.from({ length: count }, (_, index) => {
    const value = timeOf(minutesOf(from) + index * step);
    return { value, viewValue: timeLabel(value) };
  });
}

/** The half hours of a day, all 48 unless bounds are given. */
export function selectTimeOpts(from = '00:00', to = '24:00'): SelectItem<string>[] {
  return timesEvery(30, '00:00', '23:30').filter(({ value }) => from <= value && value <= to);
}

/** The start times of the platform's pros. */
export function veskJobRangesOpts(): SelectItem<string>[] {
  return timesEvery(90, '08:00', '21:30');
}

/** The starts for a job that a pro is assigned to, or that is only logged. */
export function getJobTimeItems(): SelectItem<string>[] {
  return selectTimeOpts('05:00', '23:00');
}
