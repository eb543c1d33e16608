import { timeLabel } from '~/core/format/times';
import type { SelectItem } from '~/models/select-item';
import type { AvailableDay } from '../available-times-service';

/** A start that can be booked. Its value is "yyyy-MM-dd HH:mm". */
export interface TimeOption extends SelectItem<string> {
  date: string;
  time: string;
  /** Who is free then. */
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

/** The days from which the further times of a week are taken. */
export function daysAfter(days: readonly TimeDay[], time: Pick<TimeOption, 'date'>): TimeDay[] {
  return days.filter(({ date }) => date > time.date).slice(0, 6);
}

/** Of the values that were picked, at most `count`: as far as each is offered, on a later day than the one before. */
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
