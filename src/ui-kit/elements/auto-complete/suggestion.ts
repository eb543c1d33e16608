/** One entry of the list of `vesk-auto-complete`. Whatever else it holds comes back to the page with the choice. */
export interface Suggestion {
  /** What the field takes. */
  value: string;
  /** What the list and the box show. */
  display: string;
  /** What the list adds to it in small type. */
  hint?: string;
}
