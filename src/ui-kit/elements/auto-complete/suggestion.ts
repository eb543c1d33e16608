/** An entry in the list of `vesk-auto-complete`. When it is chosen, the page gets it back with any further fields. */
export interface Suggestion {
  /** The field's value once the suggestion is chosen. */
  value: string;
  /** Shown in the list, and in the box unless `showsValue` is set. */
  display: string;
  /** Shown after `display` in the list, in small type. */
  hint?: string;
}
