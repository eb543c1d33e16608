import { type Signal, computed, inject, untracked } from '@angular/core';
import { QueryObserver, type QueryObserverOptions } from '@tanstack/query-core';
import { PageVisibility } from '../navigation/page-visibility';
import { NOTHING, observed } from './observed';
import { QueryClient, type QuerySource } from './query-client';

export interface Query<T> {
  /** Always of the record that the source names now; undefined until it has come. */
  readonly data: Signal<T | undefined>;
  /** Why the last read failed, for `errorMessage()`; null when it did not. Older data stay in `data`. */
  readonly error: Signal<unknown>;
  /** There are no data yet, but they are on their way. */
  readonly pending: Signal<boolean>;
  /** A read is under way, the first or a later one. */
  readonly fetching: Signal<boolean>;
  /** Reads again now. Never rejects: a failure is in `error`. */
  refetch(): Promise<void>;
}

export interface QueryBehaviour {
  /** Shows the last record's data until those of the new one have come: for pages and filters of a list. */
  keepPrevious?: boolean;
  /** Reads again every so many ms while the window is visible; null: not. May depend on signals. */
  every?: () => number | null;
}

/**
 * Shows a record or list of the back end through the one cache: who shows the same shares one request and one
 * copy, and a write that invalidates the key brings fresh data to every screen.
 *
 *     protected readonly jobId = input.required<number>();
 *     protected readonly job = query(() => this.jobs.detail(this.jobId()));
 *
 *     @if (job.data(); as job) { {{ job.title }} } @else { <vesk-load-error [query]="job" /> }
 *
 * The source is read anew whenever a signal in it changes; null while there is nothing to read. Call it where
 * `inject()` works; it ends with the component or service that called it.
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
      // A kept page rests while another stands in its place, and reads what has become old when it comes back.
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
