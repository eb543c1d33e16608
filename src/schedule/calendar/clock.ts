import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { DateTime } from 'luxon';

export interface LocalTime {
  /** "yyyy-MM-dd". */
  day: string;
  hour: number;
}

/** Now, in a property's zone; without one, on the device. */
export type Now = (zone?: string | null) => LocalTime;

/** Every zone's hours begin at one of these. */
const QUARTER = 15 * 60 * 1000;
const LOOK_EVERY = 15_000;

export function nowAt(time: number): Now {
  const known = new Map<string, LocalTime>();
  return (zone) => {
    let local = known.get(zone ?? '');
    if (!local) {
      const there = DateTime.fromMillis(time, { zone: zone || undefined });
      const moment = there.isValid ? there : DateTime.fromMillis(time);
      local = { day: moment.toISODate() ?? '', hour: moment.hour };
      known.set(zone ?? '', local);
    }
    return local;
  };
}

/** The day and the hour, which move on while the schedule stands open. */
@Injectable({ providedIn: 'root' })
export class Clock {
  private readonly quarter = signal(Math.floor(Date.now() / QUARTER));

  readonly now = computed(() => nowAt(this.quarter() * QUARTER));
  /** On the device. */
  readonly today = computed(() => this.now()().day);

  constructor() {
    // Not one timer until the next change: timers stand still while the device sleeps.
    const timer = setInterval(() => this.quarter.set(Math.floor(Date.now() / QUARTER)), LOOK_EVERY);
    inject(DestroyRef).onDestroy(() => clearInterval(timer));
  }
}
