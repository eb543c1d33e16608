import type { BackEnd } from './http.ts';

export interface SampleContext extends BackEnd {
  /** The records that another sample names. It is added first, and once. */
  need: <Named>(other: Sample<Named>) => Named;
}

/** A part of the sample data. It returns by name the records that other samples build on. */
export class Sample<Named = void> {
  readonly add: (context: SampleContext) => Named;

  constructor(add: (context: SampleContext) => Named) {
    this.add = add;
  }
}

/** Makes a record of each entry and keeps its name. The position serves to vary the records; ids never do. */
export function named<Name extends string, Entry, Made>(
  entries: Record<Name, Entry>,
  make: (entry: Entry, position: number) => Made,
): Record<Name, Made> {
  const made = Object.entries<Entry>(entries).map(([name, entry], position) => [name, make(entry, position)]);
  return Object.fromEntries(made) as Record<Name, Made>;
}
