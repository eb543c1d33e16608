import type { BackEnd } from './http.ts';

export interface SampleContext extends BackEnd {
  /** Adds another sample, if it is missing, and returns the records that it names. */
  need: <Named>(other: Sample<Named>) => Named;
}

/** A part of the sample data. Returns, by name, the records that other samples use. */
export class Sample<Named = void> {
  readonly add: (context: SampleContext) => Named;

  constructor(add: (context: SampleContext) => Named) {
    this.add = add;
  }
}

/** Makes a record from each entry, under the same name. Use `position` to vary the records, never their ids. */
export function named<Name extends string, Entry, Made>(
  entries: Record<Name, Entry>,
  make: (entry: Entry, position: number) => Made,
): Record<Name, Made> {
  const made = Object.entries<Entry>(entries).map(([name, entry], position) => [name, make(entry, position)]);
  return Object.fromEntries(made) as Record<Name, Made>;
}
