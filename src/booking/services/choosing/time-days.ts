import { timeLabel } from '~/core/format/times';
import type { SelectItem } from '~/models/select-item';
import type { AvailableDay } from '../available-times-service';

/** A start that can be booked. Its value is "yyyy-MM-dd HH:mm". */
export interface TimeOption extends SelectItem<string> {
  date: string;
  time: string;
  /** The ids of the pros who are free then. */
  pros: number[];
}

export interface TimeDay {
  date: string;
  times: TimeOption[];
}

export function timeDaysOf(days: readonly AvailableDay[]): TimeDay[] {
  return days.map(({ date, times }) => ({
    date,
    times: times.map(({ time, hk_ids: pros }) => ({
      value: `${date} ${time}`,
      viewValue: timeLabel(time),
      date,
      time,
      pros,
    })),
  }));
}

/** The days from which the other times of a week can be chosen. */
export function daysAfter(days: readonly TimeDay[], time: Pick<TimeOption, 'date'>): TimeDay[] {
  return days.filter(({ date }) => date > time.date).slice(0, 6);
}

/** At most `count` picked times, up to the first that is no longer offered, or not on a later day than the others. */
export function offeredTimes(
  days: readonly TimeDay[],
  picked: readonly string[],
  count: number,
): TimeOption[] {
  const options = days.flatMap(({ times }) => times);
  const offered: TimeOption[] = [];
  for (const value of picked.slice(0, count)) {
    const option = options.find((one) => one.value === value);
    if (!option || offered.some(({ date }) => date >= option.date)) break;
    offered.push(option);
  }
  return offered;
}
