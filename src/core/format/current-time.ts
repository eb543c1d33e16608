import { signal } from '@angular/core';

/** In ms. In every time zone, hours and days begin with a full quarter of an hour. */
const QUARTER = 15 * 60 * 1000;
const LOOK_EVERY = 15_000;

const quarter = signal(0);

/**
 * Now, in ms. Reads a signal, so templates and `computed` values that call this are updated every quarter of an hour: a
 * page that stays open overnight does not take yesterday for today.
 */
export function currentTime(): number {
  quarter();
  return Date.now();
}

/** Keeps `currentTime` up to date from the start of the application. */
export function followTime(): void {
  const look = () => quarter.set(Math.floor(Date.now() / QUARTER));
  look();
  // A single timer for the next quarter would come late: timers stand still while the device sleeps.
  setInterval(look, LOOK_EVERY);
}
