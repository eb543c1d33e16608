/**
 * Puts what was changed between `opened` and `own` onto what others have stored meanwhile, for an endpoint that takes a
 * record whole. A list counts as one value.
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
