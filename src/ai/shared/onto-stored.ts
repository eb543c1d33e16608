/**
 * What others have `stored`, with the changes from `opened` to `own`, for an endpoint that takes a record whole. A
 * changed list replaces the stored one.
 */
export function ontoStored<T>(stored: T, opened: T, own: T): T {
  if (isRecord(stored) && isRecord(opened) && isRecord(own)) {
    const keys = Object.keys({ ...stored, ...own });
    return Object.fromEntries(keys.map((key) => [key, ontoStored(stored[key], opened[key], own[key])])) as T;
  }
  return JSON.stringify(own) === JSON.stringify(opened) ? (stored ?? own) : own;
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}
