import { type Signal, type WritableSignal, computed, effect, inject, signal, untracked } from '@angular/core';
import {
  type DefaultedInfiniteQueryObserverOptions,
  type InfiniteData,
  InfiniteQueryObserver,
  type InfiniteQueryObserverOptions,
} from '@tanstack/query-core';
import type { ListPage } from '../http/list-page';
import { PageVisibility } from '../navigation/page-visibility';
import { NOTHING, observed } from './observed';
import type { Query, QueryBehaviour } from './query';
import { QueryClient, type QuerySource } from './query-client';
import type { QueryKey } from './query-keys';

/** A list that is read page by page. The key holds the filters but no page, and belongs to this list alone. */
export interface PagedSource<Row> extends Omit<QuerySource<unknown>, 'fetch'> {
  perPage: number;
  /** The first page is 1. */
  fetch: (page: number) => Promise<ListPage<Row>>;
}

/** `data` holds the rows of all pages that have come. */
export interface PagedQuery<Row> extends Query<Row[]> {
  readonly total: Signal<number | null>;
  readonly hasMore: Signal<boolean>;
  readonly loadingMore: Signal<boolean>;
  /** Why the next page did not come; null when it did. */
  readonly moreError: Signal<unknown>;
  /** Reads the next page, or a failed one again. Does nothing while a read is under way. Never rejects. */
  loadMore(): Promise<void>;
}

type Pages<Row> = InfiniteData<ListPage<Row>, number>;
type Options<Row> = InfiniteQueryObserverOptions<
  ListPage<Row>,
  Error,
  Pages<Row>,
  readonly unknown[],
  number
>;
type AllOptions<Row> = DefaultedInfiniteQueryObserverOptions<
  ListPage<Row>,
  Error,
  Pages<Row>,
  readonly unknown[],
  number
>;

const NO_PAGES = { ...NOTHING, initialPageParam: 1, getNextPageParam: () => null };

/**
 * Like `query()`, but for a list that grows as the person scrolls. After a write all its pages are read again.
 *
 *     list = (filters: Filters): PagedSource<Bill> => ({
 *       key: ['invoices', 'list', filters],
 *       perPage: 25,
 *       fetch: (page) => this.http.getPage(api`api/v1/customer/invoices?per_page=25&page=${page}`),
 *     });
 *     protected readonly bills = pagedQuery(() => this.invoices.list(this.filters()));
 *
 *     <vesk-table infiniteScroll [isLoading]="bills.loadingMore()" (pageChange)="bills.loadMore()" … />
 *
 * Below cards, `<vesk-load-more [query]="bills" />` loads more. For a list with a paginator, use a plain `query()`.
 */
export function pagedQuery<Row extends object>(
  source: () => PagedSource<Row> | null,
  { keepPrevious = false }: Pick<QueryBehaviour, 'keepPrevious'> = {},
): PagedQuery<Row> {
  const client = inject(QueryClient);
  const visibility = inject(PageVisibility, { optional: true });
  /** The key of a list to read again: its first pages are older than a write, but a later page made them look fresh. */
  const outdated = signal<QueryKey | null>(null);

  const options = computed(() => {
    const current = source();
    const chosen: Options<Row> = {
      ...(current ? optionsOf(current, client, outdated) : NO_PAGES),
      enabled: current !== null && (visibility?.visible() ?? true),
      placeholderData: keepPrevious && current ? (previous) => previous : undefined,
      _optimisticResults: 'optimistic',
    };
    return client.cache.defaultQueryOptions(chosen) as AllOptions<Row>;
  });
  const observer = new InfiniteQueryObserver<ListPage<Row>, Error, Pages<Row>, readonly unknown[], number>(
    client.cache,
    NO_PAGES,
  );
  const result = observed(observer, options);
  const pages = computed(() => result().data?.pages);

  effect(() => {
    const key = outdated();
    if (!key || result().isFetching) return;
    outdated.set(null);
    // After a failure, reading all again would hide that the next page is missing. The list stays marked as old.
    if (!result().isError) untracked(() => client.invalidate(key));
  });

  return {
    data: computed(() => pages() && withoutRepeats(pages()?.flatMap(({ rows }) => rows) ?? [])),
    total: computed(() => pages()?.at(-1)?.total ?? null),
    error: computed(() => result().error),
    pending: computed(() => result().isLoading),
    fetching: computed(() => result().isFetching),
    hasMore: computed(() => result().hasNextPage),
    loadingMore: computed(() => result().isFetchingNextPage),
    moreError: computed(() =>
      result().isFetchNextPageError && !result().isFetching ? result().error : null,
    ),
    async refetch() {
      if (untracked(source)) await observer.refetch({ cancelRefetch: false });
    },
    async loadMore() {
      const { hasNextPage, isFetching } = untracked(result);
      if (!hasNextPage || isFetching) return;
      const key = untracked(source)?.key;
      const { isInvalidated } = observer.getCurrentQuery().state;
      await observer.fetchNextPage();
      if (key && isInvalidated) outdated.set(key);
    },
  };
}

/**
 * Stands outside `pagedQuery`: the cache keeps `queryFn` as long as the data, and would keep the component alive, too.
 */
function optionsOf<Row>(
  list: PagedSource<Row>,
  client: QueryClient,
  outdated: WritableSignal<QueryKey | null>,
): Options<Row> {
  const ofPage = (page: number) => {
    let reads = 0;
    const fetch = () => {
      // A second call means a write during the read: the earlier pages are old, too.
      if (reads++ && page > 1) outdated.set(list.key);
      return list.fetch(page);
    };
    return client.optionsOf({ ...list, fetch });
  };
  const first = ofPage(1);
  return {
    ...first,
    async queryFn({ pageParam }) {
      const page = await ofPage(pageParam).queryFn();
      // After a failed page, the cache goes on with that page, not with the first. If the pages before it are outdated by
      // now, all are read again.
      const state = client.cache.getQueryState(first.queryKey);
      if (pageParam > 1 && state?.isInvalidated && state.fetchFailureCount) outdated.set(list.key);
      return page;
    },
    initialPageParam: 1,
    getNextPageParam: ({ rows, total }, _pages, page) =>
      (total === null ? rows.length >= list.perPage : page * list.perPage < total) ? page + 1 : null,
  };
}

/** Drops repeats: a new record pushes the last row of one page into the next. */
function withoutRepeats<Row extends object>(rows: Row[]): Row[] {
  return [...new Map(rows.map((row) => [(row as { id?: unknown }).id ?? row, row])).values()];
}
