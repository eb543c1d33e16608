import type { WritableSignal } from '@angular/core';
import { DestroyRef, inject } from '@angular/core';
import { errorMessage } from '../http/api-error';
import { UtilService } from './util-service';

/**
 * Wraps the work of a press, so that its failure is shown: in a toast for `shown` ms or, if `shown` is a signal, in a
 * line of the page that the next press clears. If the page is gone by then, a toast shows the failure in any case.
 * `fallback` is the text for a failure without a message. Call this where `inject()` works:
 *
 *     protected readonly save = pressAction(async () => { … });
 *     protected readonly request = pressAction(async () => { … }, this.error);
 */
export function pressAction<T extends unknown[]>(
  work: (...pressed: T) => unknown,
  shown: number | WritableSignal<string> = 10_000,
  fallback?: string,
): (...pressed: T) => Promise<void> {
  const util = inject(UtilService);
  const life = inject(DestroyRef);
  return async (...pressed) => {
    if (typeof shown !== 'number') shown.set('');
    try {
      await work(...pressed);
    } catch (error) {
      const message = errorMessage(error, fallback);
      if (typeof shown === 'number') util.showError(message, shown);
      else if (life.destroyed) util.showError(message);
      else shown.set(message);
    }
  };
}
