// The texts of a step have markup. In them, "{{12.reservation.guest_name}}" stands for an output of step 12.

/** The outputs of the steps so far, by step id. */
export type Outputs = ReadonlyMap<number, unknown>;

const entities = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['#39', "'"],
  ['nbsp', ' '],
]);

export function asText(value: unknown): string {
  if (typeof value === 'string') return value;
  return value === null || value === undefined ? '' : JSON.stringify(value);
}

/** The markup as plain text. The address of a link follows its words. */
export const plainText = (markup: unknown): string =>
  asText(markup)
    .replace(/<a\s[^<>]*?href="([^"]*)"[^<>]*>(.*?)<\/a>/gi, (_link, address: string, words: string) =>
      words === address ? words : `${words} (${address})`,
    )
    .replace(/<(br|div|p)\b[^<>]*>/gi, '\n')
    .replace(/<\/?[a-z][^<>]*>/gi, '')
    .replace(/&(#?\w+);/g, (entity, name: string) => entities.get(name) ?? entity)
    .trim();

export const isEmpty = (value: unknown): boolean =>
  Array.isArray(value) ? !value.length : !plainText(value);

function valueAt(data: unknown, path: string): unknown {
  let value = data;
  for (const key of path.split('.')) {
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, key)) return undefined;
    value = (value as Record<string, unknown>)[key];
  }
  return value;
}

/** Matches placeholders, with the id of the step and the path of the value. */
export const placeholders = /\{\{(\d+)\.([^{}]+)\}\}/g;

/**
 * The plain text with its placeholders filled in. A placeholder without a value becomes empty. Values come from
 * outside, so they are neither read as markup nor searched for placeholders.
 */
export const fillIn = (markup: unknown, outputs: Outputs, escape = (text: string) => text): string =>
  plainText(markup).replace(placeholders, (_placeholder, step: string, path: string) =>
    escape(asText(valueAt(outputs.get(Number(step)), path))),
  );

export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
