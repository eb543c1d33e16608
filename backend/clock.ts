import { Settings } from 'luxon';

let moment: number | undefined;

/** The present time in milliseconds. It stands still while a piece of code runs, so nothing becomes due in between. */
export function nowInMs(): number {
  if (moment === undefined) {
    moment = Date.now();
    queueMicrotask(() => (moment = undefined));
  }
  return moment;
}

export const now = (): string => new Date(nowInMs()).toISOString();

// Makes `DateTime.now()` follow this clock.
Settings.now = nowInMs;

/** Runs `act` as if at an earlier moment: `at(daysAgo(3), () => subscribe(…))`. `act` may not wait for anything. */
export function at<Result>(
  time: string | number,
  act: () => Result extends PromiseLike<unknown> ? never : Result,
): Result {
  const before = nowInMs();
  moment = new Date(time).getTime();
  try {
    return act();
  } finally {
    moment = before;
  }
}
