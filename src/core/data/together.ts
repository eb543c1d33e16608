import { computed } from '@angular/core';
import type { Query } from './query';

/** Joins queries into one, for `<vesk-load-error>`: it has failed while any of them has failed without data to show. */
export function together(...parts: Query<unknown>[]): Query<unknown> {
  const failed = computed(() => parts.filter((part) => part.error() && part.data() === undefined));
  return {
    data: computed(() => (failed().length ? undefined : parts)),
    error: computed(() => failed()[0]?.error() ?? null),
    pending: computed(() => parts.some((part) => part.pending())),
    fetching: computed(() => parts.some((part) => part.fetching())),
    async refetch() {
      await Promise.all(failed().map((part) => part.refetch()));
    },
  };
}
