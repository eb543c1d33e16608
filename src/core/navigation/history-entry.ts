import type { Params } from '@angular/router';
import type { PageValues } from './page-params';

/** What the router and the frame note in a history entry beside the page's values. */
const NOTES = ['navigationId', 'ɵrouterPageId', 'ɵrouterUrl', 'guestSessionStart', 'pageScrollTop'];

/** The values that a page's opener left in the state of a history entry. */
export function valuesOf(state: unknown): PageValues {
  return pick(state, (name) => !NOTES.includes(name));
}

/** Puts these values into the current entry, in place of the former ones. */
export function keepValues(values: PageValues): void {
  if (sameValues(values, valuesOf(history.state))) return;
  const notes = pick(history.state, (name) => NOTES.includes(name));
  history.replaceState({ ...values, ...notes }, '');
}

/** Notes how far the page of the current entry is scrolled. */
export function keepScrollTop(pageScrollTop: number): void {
  if (pageScrollTop !== keptScrollTop()) history.replaceState({ ...history.state, pageScrollTop }, '');
}

export function keptScrollTop(): number {
  return (history.state as { pageScrollTop?: number } | null)?.pageScrollTop ?? 0;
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
