import { DateTime } from 'luxon';
import { currentTime } from './current-time';

/** What calendar and clock show at a property; on the device, where it has no zone. */
export function momentAt(zone: string | null | undefined, time = currentTime()): DateTime {
  const there = DateTime.fromMillis(time, { zone: zone || undefined });
  return there.isValid ? there : DateTime.fromMillis(time);
}
