import { computed } from '@angular/core';
import type { Query } from '~/core/data/query';
import { missingRecord } from '~/core/http/api-error';

/** A record of a list, as a query of its own. It fails if the list arrives without the record. */
export function recordOf<T extends { id: number }>(list: Query<T[]>, id: number): Query<T> {
  const data = computed(() => list.data()?.find((record) => record.id === id));
  // Waits for a fresh list, which may have the missing record.
  const pending = computed(() => !data() && list.fetching());
  const isMissing = computed(() => list.data() !== undefined && !data() && !pending());
  return {
    ...list,
    data,
    pending,
    error: computed(() => list.error() ?? (isMissing() ? missingRecord() : null)),
  };
}
