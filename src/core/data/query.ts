import { type Signal, computed, inject, untracked } from '@angular/core';
import { QueryObserver, type QueryObserverOptions } from '@tanstack/query-core';
import { PageVisibility } from '../navigation/page-visibility';
import { NOTHING, observed } from './observed';
import { QueryClient, type QuerySource } from './query-client';

export interface Query<T> {
  /** The data of the present source; undefined until they have come, unless `keepPrevious` shows older ones. */
  readonly data: Signal<T | undefined>;
  /** Why the last read failed, for `errorMessage()`; null when it did not. Older data stay in `data`. */
  readonly error: Signal<unknown>;
  /** Whether there are no data yet, but they are on their way. */
  readonly pending: Signal<boolean>;
  /** Whether a read is under way, the first or a later one. */
  readonly fetching: Signal<boolean>;
  /** Reads again now. Never rejects: a failure is in `error`. */
  refetch(): Promise<void>;
}

export interface QueryBehaviour {
  /** Shows the previous data until the new ones have come. For pages and filters of a list. */
  keepPrevious?: boolean;
  /** After how many ms to read again while the window is visible; null for never. May depend on signals. */
  every?: () => number | null;
}

/**
 * Shows a record or list of the back end through the one cache: pages that show the same data share one request and one
 * copy, and a write that invalidates the key refreshes every screen.
 *
 *     protected readonly jobId = input.required<number>();
 *     protected readonly job = query(() => this.jobs.detail(this.jobId()));
 *
 *     @if (job.data(); as job) { {{ job.title }} } @else { <vesk-load-error [query]="job" /> }
 *
 * `source` runs again whenever a signal in it changes, and returns null while there is nothing to read. Call `query`
 * where `inject()` works. The query ends with the calling component or service.
 */
export function query<T>(
  source: () => QuerySource<T> | null,
  { keepPrevious = false, every }: QueryBehaviour = {},
): Query<T> {
  const client = inject(QueryClient);
  const visibility = inject(PageVisibility, { optional: true });

  const options = computed(() => {
    const current = source();
    const chosen: QueryObserverOptions<T> = {
      ...(current ? client.optionsOf(current) : NOTHING),
      // A kept page reads nothing while another page is shown. When it comes back, it reads what has become old.
      enabled: current !== null && (visibility?.visible() ?? true),
      refetchInterval: every?.() ?? false,
      placeholderData: keepPrevious && current ? (previous) => previous : undefined,
      _optimisticResults: 'optimistic',
    };
    return client.cache.defaultQueryOptions(chosen);
  });
  const result = observed(new QueryObserver<T>(client.cache, NOTHING), options);

  return {
    data: computed(() => result().data),
    error: computed(() => result().error),
    pending: computed(() => result().isLoading),
    fetching: computed(() => result().isFetching),
    async refetch() {
      const current = untracked(source);
      if (current) await client.fetch(current, 0).catch(() => undefined);
    },
  };
}
