import type { BackEnd } from './http.ts';
import type { Kind, Stored } from './store.ts';

/** A change that time alone brings to the records of a kind. `passing-time.ts` lists all of them. */
export interface TimedChange<T extends object> {
  kind: Kind<T>;
  /** When the record changes next, in milliseconds. Worked out once after each write of the record. */
  due: (backEnd: BackEnd, account: number, record: Stored<T>) => number | undefined;
  /**
   * Changes the record, with the clock at the due time, if the change still applies. A change that repeats writes its
   * record, so that `due` is worked out anew.
   */
  run: (backEnd: BackEnd, account: number, record: Stored<T>) => void;
  /** If set, a missed change runs once, at the present time: it reads only present data. */
  isForNow?: true;
}

export function timedChange<T extends object>(change: TimedChange<T>): TimedChange<T> {
  if (change.kind.hasTimedChange)
    throw new Error(`There are two timed changes for the kind "${change.kind.name}".`);
  change.kind.hasTimedChange = true;
  return change;
}
