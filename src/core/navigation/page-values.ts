import type { Params } from '@angular/router';

export function sameValues(a: object, b: object): boolean {
  return JSON.stringify(a) === JSON.stringify(b);
}

/** The ids of a path with their types in records: "12" for ":addressId" becomes the number 12, a token stays a text. */
export function idsOf(params: Params): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(params).map(([name, text]: [string, string]) => [
      name,
      /(Id|_id)$/.test(name) && /^[1-9]\d{0,14}$/.test(text) ? Number(text) : text,
    ]),
  );
}
