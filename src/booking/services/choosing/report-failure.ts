import { computed, effect, inject, untracked } from '@angular/core';
import { merge, Subject, timer } from 'rxjs';
import type { Query } from '~/core/data/query';
import { LoggerService } from '~/core/events/logger-service';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';

/**
 * If a read fails and there is nothing to show, logs that, and shows a toast for 5 s, or until the next try. Call it
 * where `inject()` works.
 */
export function reportFailure(read: Query<unknown>, tag?: string): void {
  const util = inject(UtilService);
  const logger = inject(LoggerService);
  const failure = computed(() => (read.data() === undefined && !read.fetching() ? read.error() : null));
  const triedAgain = new Subject<void>();
  effect(() => {
    const error = failure();
    if (!error) return triedAgain.next();
    untracked(() => {
      util.showError(errorMessage(error), merge(timer(5000), triedAgain));
      logger.error(error, tag);
    });
  });
}
