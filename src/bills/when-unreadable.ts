import { computed, effect, untracked } from '@angular/core';
import type { Query } from '~/core/data/query';
import { isNotFound } from '~/core/http/api-error';

/** Runs `leave` if the page's record could not be read, or is gone since. Call it where `inject()` works. */
export function whenUnreadable(read: Query<unknown>, leave: () => unknown): void {
  const isUnreadable = computed(() =>
    read.data() === undefined ? read.error() !== null : isNotFound(read.error()),
  );
  effect(() => {
    if (isUnreadable()) untracked(leave);
  });
}
