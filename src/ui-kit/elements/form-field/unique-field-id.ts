let fields = 0;

/** Ties a field to its label and its error line. */
export function uniqueFieldId(): string {
  return `field-${++fields}`;
}
