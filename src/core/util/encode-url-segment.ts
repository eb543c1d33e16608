/** A list of segments as one path, without apostrophes. */
export function encodeUrlSegment(value: string | readonly string[]): string {
  return String(value).replaceAll("'", '%27').replaceAll(',', '/');
}
