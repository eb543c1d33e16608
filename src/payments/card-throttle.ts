import { DateTime } from 'luxon';

/** How often cards may be tried on this device. Each window has its count under `key`, and its start beside it. */
const WINDOWS = [
  { key: 'cardTriesPerMinute', tries: 2, seconds: 120, errorCode: 1 },
  { key: 'cardTriesPerDay', tries: 10, seconds: 86_400, errorCode: 2 },
] as const;

export const THROTTLE_MESSAGES = {
  1: "Please wait a few minutes to try a new credit card. If you're having issues please log out and back in.",
  2: "You have tried too many cards today. Please try again tomorrow. If you're having issues please log out and back in.",
};

type Counters = Pick<Storage, 'getItem' | 'setItem' | 'removeItem'>;
type Verdict = { limit: true; errorCode: 1 | 2 } | { limit: false; errorCode: null };

/** Counts a try to save a card, unless there were too many. */
export function cardSaveCounter(counters: Counters, now = DateTime.now()): Verdict {
  const windows = WINDOWS.map((window) => {
    const startKey = `${window.key}LastDate`;
    const start = Date.parse(counters.getItem(startKey) ?? '');
    if (now.toMillis() - start > window.seconds * 1000) {
      counters.removeItem(window.key);
      counters.removeItem(startKey);
    }
    return { ...window, startKey, count: Number.parseInt(counters.getItem(window.key) ?? '') || 0 };
  });
  const full = windows.find(({ count, tries }) => count >= tries);
  if (full) return { limit: true, errorCode: full.errorCode };

  for (const { key, startKey, count } of windows) {
    counters.setItem(key, String(count + 1));
    if (count === 0) counters.setItem(startKey, now.toISO());
  }
  return { limit: false, errorCode: null };
}
