import { computed, Injectable } from '@angular/core';
import { currentTime } from '~/core/format/current-time';
import { momentAt } from '~/core/format/moment-at';

export interface LocalTime {
  /** "yyyy-MM-dd". */
  day: string;
  hour: number;
}

/** The present time in a time zone, by default the device's. */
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

/** The present day and hour, which move on while the schedule is open. */
@Injectable({ providedIn: 'root' })
export class Clock {
  readonly now = computed(() => nowAt(currentTime()));
  /** Today on the device. */
  readonly today = computed(() => this.now()().day);
}
