let fields = 0;

/** A new id that ties a field to its label and its error line. */
export function uniqueFieldId(): string {
  return `field-${++fields}`;
}
