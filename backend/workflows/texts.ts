// The texts of a step are markup, in which "{{12.reservation.guest_name}}" stands for an output of step 12.

/** What the steps of a run have given so far, by step id. */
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

/** What the markup reads like. A link keeps its address behind its words. */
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

/** With the step and the path of each. */
export const placeholders = /\{\{(\d+)\.([^{}]+)\}\}/g;

/**
 * The plain text with its placeholders filled in; one without a value leaves nothing. What is filled in comes from
 * outside, and is read neither as markup nor for placeholders.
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
