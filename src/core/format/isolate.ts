/** Letters that are read from right to left, and marks that turn the direction. */
const TURNING = /[\u0590-\u08ff\u200f\u202a-\u202e\u2066-\u2068\ufb1d-\ufdff\ufe70-\ufefc]/;

/** Keeps a name that is read from right to left from changing the order of the text around it. */
export function isolate(name: string): string {
  return TURNING.test(name) ? `\u2068${name}\u2069` : name;
}
