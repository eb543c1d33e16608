/** Turns "address2Line" into "address_2_line". Digits at the end stay where they are ("line2"). */
export function camelToSnakeCase(name: string): string {
  return name
    .replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)
    .replace(/[\d.]+(?![\d.]|$)/g, (digits) => `_${digits}`);
}

/** A copy with snake-case keys, also in nested records. Lists and other values stay as they are. */
export function camelKeysToSnakeKeys(record: Record<string, unknown>): Record<string, unknown> {
  return Object.fromEntries(
    Object.entries(record).map(([key, value]) => [
      camelToSnakeCase(key),
      isRecord(value) ? camelKeysToSnakeKeys(value) : value,
    ]),
  );
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
}
