import { signal } from '@angular/core';
import { sameValues } from './page-values';

/**
 * What one page hands to the next: plain data, passed on as a copy. The values travel with the browser's history entry,
 * which keeps no functions or class instances (send dates as texts).
 */
export type PageValues = Record<string, unknown>;

/**
 * The values of a page: exactly those that its opener has passed, and the ids in its path, which win. Each opened page,
 * panel page and modal has values of its own, and keeps them when it is returned to or reloaded; the components inside
 * a page share them. `get` and `all` read a signal.
 */
export class PageParams {
  private readonly values;

  /** Whether a person has entered something, even if it is saved now. */
  isEntered = false;

  /** Tells the outlet or panel that shows the page what `set` changed. */
  onChange?: (change: PageValues) => void;

  constructor(
    readonly opening: PageValues = {},
    private readonly pathIds: PageValues = {},
  ) {
    this.values = signal(opening);
  }

  get<T>(name: string): T | undefined {
    return this.all()[name] as T | undefined;
  }

  /** All values, for an opener that passes its own values on: `navigateTo('job-issue', { ...params.all(), jobId })`. */
  all(): PageValues {
    return { ...this.values(), ...this.pathIds };
  }

  /** The values without the ids of the path, as the history entry keeps them. */
  kept(): PageValues {
    return this.values();
  }

  /** Whether an opener with these values means this page as it is, not another page of the same kind. */
  match(values: PageValues): boolean {
    return sameValues(values, this.opening) || sameValues(values, this.values());
  }

  /** Changes these values and leaves the others. `undefined` removes a value. */
  set(values: PageValues): void {
    const merged = Object.entries({ ...this.values(), ...values }).filter(([, value]) => value !== undefined);
    this.values.set(Object.fromEntries(merged));
    this.onChange?.(values);
  }

  /** Like `set`, for values that a person has entered. They return after a reload that has closed the panel. */
  setEntered(values: PageValues): void {
    this.isEntered = true;
    this.set(values);
  }
}
