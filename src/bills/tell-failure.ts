import { computed, effect, inject, untracked } from '@angular/core';
import type { Query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { UtilService } from '~/core/util/util-service';

/** A toast for a first read that fails, perhaps in a sentence of the page's own. Call it where `inject()` works. */
export function tellFailure(read: Query<unknown>, textOf: (error: unknown) => string = errorMessage): void {
  const util = inject(UtilService);
  const failure = computed(() => (read.data() === undefined ? read.error() : null));
  effect(() => {
    const error = failure();
    if (error) untracked(() => util.showError(textOf(error)));
  });
}
