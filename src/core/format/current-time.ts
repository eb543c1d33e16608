import { signal } from '@angular/core';

/** In ms. In every zone, hours and days begin at one of these. */
const QUARTER = 15 * 60 * 1000;
const LOOK_EVERY = 15_000;

const quarter = signal(0);

/**
 * Now, in ms. Reads a signal: what a template or `computed` makes of it is made anew with every quarter of an hour, so
 * that a page that stays open overnight does not take yesterday for today.
 */
export function currentTime(): number {
  quarter();
  return Date.now();
}

/** For the start of the application. */
export function followTime(): void {
  const look = () => quarter.set(Math.floor(Date.now() / QUARTER));
  look();
  // Not one timer until the next change: timers stand still while the device sleeps.
  setInterval(look, LOOK_EVERY);
}
