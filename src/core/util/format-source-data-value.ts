/** A value of a source record as text for a bullet line: records and lists as JSON. */
export function formatSourceDataValue(value: unknown): string {
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value);
}

/** "key: value" for each entry of a record, in the order of the keys. */
export function sourceDataLines(data: Record<string, unknown> | null | undefined): string[] {
  return Object.keys(data ?? {})
    .sort()
    .map((key) => `${key}: ${formatSourceDataValue(data?.[key])}`);
}
