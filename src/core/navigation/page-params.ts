import { signal } from '@angular/core';
import { sameValues } from './page-values';

/**
 * What one page hands to the next: plain data, passed on as a copy.
 * It travels with the browser's history entry, which keeps no functions and no class instances (dates go as texts).
 */
export type PageValues = Record<string, unknown>;

/**
 * What the page was opened with: exactly the values that its opener passed, and the ids in its path, which win.
 * Each opened page, panel page and modal has its own, kept when it is returned to or reloaded;
 * the components inside a page share it. `get` and `all` read a signal.
 */
export class PageParams {
  private readonly values;

  /** They hold what a person has entered, and no save has taken. */
  isEntered = false;

  /** Tells who shows the page what `set` changed. */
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

  /** Everything, for an opener that passes its own values on: `navigateTo('tip', { ...params.all(), jobId })`. */
  all(): PageValues {
    return { ...this.values(), ...this.pathIds };
  }

  /** The values without the ids of the path, as the history entry keeps them. */
  kept(): PageValues {
    return this.values();
  }

  /** Whether an opener with these values means this page as it stands, not another one of the same kind. */
  match(values: PageValues): boolean {
    return sameValues(values, this.opening) || sameValues(values, this.values());
  }

  /** Changes these values and leaves the others. `undefined` removes one. */
  set(values: PageValues): void {
    const merged = Object.entries({ ...this.values(), ...values }).filter(([, value]) => value !== undefined);
    this.values.set(Object.fromEntries(merged));
    this.onChange?.(values);
  }

  /** The same for what a person has entered. It comes back after a reload that has closed the panel. */
  setEntered(values: PageValues): void {
    this.isEntered = true;
    this.set(values);
  }
}
