/** A value of a source record as text for a bullet line: records and lists as JSON. */
export function formatSourceDataValue(value: unknown): string {
  return typeof value === 'object' && value !== null ? JSON.stringify(value) : String(value);
}
