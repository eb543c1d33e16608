import { computed, Injectable } from '@angular/core';
import { currentTime } from '~/core/format/current-time';
import { momentAt } from '~/core/format/moment-at';

export interface LocalTime {
  /** "yyyy-MM-dd". */
  day: string;
  hour: number;
}

/** Now, in a property's zone; without one, on the device. */
export type Now = (zone?: string | null) => LocalTime;

export function nowAt(time: number): Now {
  const known = new Map<string, LocalTime>();
  return (zone) => {
    let local = known.get(zone ?? '');
    if (!local) {
      const moment = momentAt(zone, time);
      local = { day: moment.toISODate() ?? '', hour: moment.hour };
      known.set(zone ?? '', local);
    }
    return local;
  };
}

/** The day and the hour, which move on while the schedule stands open. */
@Injectable({ providedIn: 'root' })
export class Clock {
  readonly now = computed(() => nowAt(currentTime()));
  /** On the device. */
  readonly today = computed(() => this.now()().day);
}
