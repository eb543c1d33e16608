import { DateTime } from 'luxon';
import { currentTime } from './current-time';

/** The day and time at a property, or on the device if the property has no time zone. */
export function momentAt(zone: string | null | undefined, time = currentTime()): DateTime {
  const there = DateTime.fromMillis(time, { zone: zone || undefined });
  return there.isValid ? there : DateTime.fromMillis(time);
}
