import { signal } from '@angular/core';
import { Holds } from './holds';

type Operation = (...args: never[]) => Promise<unknown>;

const bars = new Holds();

/** Whether the loading bars of page headers show. */
export const loadingBarShown = bars.any;

/** The full-screen "Loading..." box, drawn by `LoadingLayersComponent`. */
export const loadingBox = new Holds();

/** What the box says in place of "Loading...". */
export const loadingText = signal<string | null>(null);

/**
 * Shows the "Loading..." box, or with `bar` the loading bars of the page headers, while the decorated method runs,
 * for `timeout` seconds at most: `@Loading({ bar: true }) protected async loadData() { … }`.
 */
export function Loading({ bar = false, timeout = 20 } = {}) {
  return <T extends Operation>(
    _page: object,
    _name: string,
    descriptor: TypedPropertyDescriptor<T>,
  ): void => {
    const operation = descriptor.value as Operation;
    descriptor.value = async function (this: unknown, ...args: never[]) {
      const letGo = (bar ? bars : loadingBox).hold(timeout * 1000);
      try {
        return await operation.apply(this, args);
      } finally {
        letGo();
      }
    } as T;
  };
}

/** Shows the loading bars while the next page is on its way, for a minute at most. Call the result to hide them. */
export function showLoadingBars(): () => void {
  return bars.hold(60_000);
}

/** Hides all loading bars when the next page opens. */
export function resetLoadingBars(): void {
  bars.clear();
}
