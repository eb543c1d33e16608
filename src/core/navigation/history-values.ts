import type { Params } from '@angular/router';
import type { PageValues } from './page-params';

/** What the router and the frame note in a history entry beside the page's values. */
const NOTES = ['navigationId', 'ɵrouterPageId', 'ɵrouterUrl', 'guestSessionStart'];

/** The values that a page's opener left in a history entry. */
export function valuesOf(state: unknown): PageValues {
  return pick(state, (name) => !NOTES.includes(name));
}

/** The state of the current history entry with these values in place of the former ones. */
export function stateWith(values: PageValues): PageValues {
  return { ...values, ...pick(history.state, (name) => NOTES.includes(name)) };
}

export function sameValues(a: PageValues, b: PageValues): boolean {
  return JSON.stringify(a) === JSON.stringify(b);
}

/** The ids of a path as records carry them: "12" in the place of ":addressId" is the number 12, a token stays a text. */
export function idsOf(params: Params): PageValues {
  return Object.fromEntries(
    Object.entries(params).map(([name, text]: [string, string]) => [
      name,
      /(Id|_id)$/.test(name) && /^[1-9]\d{0,14}$/.test(text) ? Number(text) : text,
    ]),
  );
}

function pick(state: unknown, wanted: (name: string) => boolean): PageValues {
  return Object.fromEntries(Object.entries(state ?? {}).filter(([name]) => wanted(name)));
}
