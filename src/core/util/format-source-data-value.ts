/** A value of a source's record as text for a bullet line. Records and lists become JSON. */
export function formatSourceDataValue(value: unknown): string {
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value);
}

/** The lines "key: value" of a record, sorted by key. */
export function sourceDataLines(data: Record<string, unknown> | null | undefined): string[] {
  return Object.keys(data ?? {})
    .sort()
    .map((key) => `${key}: ${formatSourceDataValue(data?.[key])}`);
}
