import { computed, effect, inject, untracked } from '@angular/core';
import type { Query } from '~/core/data/query';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';

/**
 * Shows a toast if the first read fails. `sentence` may contain `{message}`; for a missing record, the message alone is
 * enough. Call it where `inject()` works.
 */
export function tellFailure(read: Query<unknown>, sentence?: string): void {
  const util = inject(UtilService);
  const failure = computed(() => (read.data() === undefined ? read.error() : null));
  effect(() => {
    const error = failure();
    if (!error) return;
    const isWhole = !sentence || isNotFound(error);
    untracked(() => util.showError(isWhole ? errorMessage(error) : failureWith(sentence, error)));
  });
}
