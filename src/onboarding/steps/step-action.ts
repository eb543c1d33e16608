import { inject } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';

/**
 * What a button of a step does. A failure leaves the step as it is, and its reason stays in sight for `duration` ms;
 * `fallback` stands for one without a message. Call it where `inject()` works:
 *
 *     protected readonly save = stepAction(async () => { … });
 */
export function stepAction<T extends unknown[]>(
  work: (...pressed: T) => Promise<unknown>,
  duration = 10_000,
  fallback?: string,
): (...pressed: T) => Promise<void> {
  const util = inject(UtilService);
  return async (...pressed) => {
    try {
      await work(...pressed);
    } catch (error) {
      util.showError(errorMessage(error, fallback), duration);
    }
  };
}
