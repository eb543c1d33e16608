import type { BackEnd } from './http.ts';
import type { Kind, Stored } from './store.ts';

/** What the clock alone brings to the records of a kind. `passing-time.ts` lists them all. */
export interface Course<T extends object> {
  kind: Kind<T>;
  /** When something happens to the record next, in milliseconds. Worked out once after each change of the record. */
  due: (backEnd: BackEnd, account: number, record: Stored<T>) => number | undefined;
  /** Runs with the clock at that moment, and finds out whether it still applies. What repeats changes its record. */
  happen: (backEnd: BackEnd, account: number, record: Stored<T>) => void;
  /** What was missed happens once, and at the present: who is asked how things are only knows how they are now. */
  isForNow?: true;
}

export function course<T extends object>(course: Course<T>): Course<T> {
  if (course.kind.hasCourse) throw new Error(`There are two courses for the kind "${course.kind.name}".`);
  course.kind.hasCourse = true;
  return course;
}
