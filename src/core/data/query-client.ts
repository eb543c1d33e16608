import { Injectable } from '@angular/core';
import {
  QueryClient as Cache,
  type Query,
  QueryCache,
  onlineManager,
  partialMatchKey,
} from '@tanstack/query-core';
import { isRefusal, isTimeout } from '../http/api-error';
import { INDEPENDENT_ROOTS, type QueryKey } from './query-keys';

/** A record or list of the back end: its name in the cache, how to read it, how long it stays good. */
export interface QuerySource<T> {
  key: QueryKey;
  fetch: () => Promise<T>;
  /** For how many ms the data are shown without asking again. */
  age?: number;
  /** For how many ms the data stay in memory once nobody shows them. */
  keep?: number;
}

const DEFAULT_AGE = 30_000;
const DEFAULT_KEEP = 300_000;

/**
 * The one cache of server data. Services describe what can be read, `query()` shows it, and this class serves
 * code that wants it once or has changed it:
 *
 *     detail = (id: number): QuerySource<Job> => ({
 *       key: ['jobs', 'detail', id],
 *       fetch: () => this.http.get(api`api/v1/customer/jobs/${id}`),
 *       age: 180_000,
 *     });
 *
 *     getJob(id: number) {
 *       return this.queries.fetch(this.detail(id));
 *     }
 *
 *     async cancel(id: number) {
 *       await this.http.post(api`api/v1/customer/jobs/${id}/cancel`);
 *       this.queries.invalidate(['jobs']);
 *     }
 *
 * Invalidating serves what is on the screen beside the write. All else becomes old with every write by itself.
 * In keys, 5 and "5" are the same: ids come as numbers from records and as text from addresses.
 */
@Injectable({ providedIn: 'root' })
export class QueryClient {
  /** For `query()` only. */
  readonly cache = new Cache({
    queryCache: new QueryCache({
      onSuccess: (_data, query) => {
        if (this.overtaken.delete(query)) query.invalidate();
      },
    }),
    defaultOptions: {
      queries: {
        retry: (failures, error) => failures === 0 && isPassing(error),
        refetchOnWindowFocus: false,
        refetchOnReconnect: true,
        networkMode: 'always',
      },
    },
  });
  private readonly reads = new Set<{ key: QueryKey; isOutdated: boolean }>();
  /** Entries that were being read when a write succeeded: their answer is old as it comes. */
  private readonly overtaken = new WeakSet<object>();

  constructor() {
    // What is on the screen and could not be read, or is old, is read when the line comes back. The library takes it
    // for granted that there was one at the start.
    onlineManager.setOnline(navigator.onLine);
    this.cache.mount();
    this.cache.getQueryCache().subscribe(({ type, query }) => {
      if (type === 'observerAdded') this.renewOvertaken(query);
      if (type !== 'observerRemoved' || query.getObserversCount()) return;
      // The data outlive the page that has read them. The functions with which it did so would keep all of it alive.
      const { queryKey, queryHash, options } = query;
      query.setOptions({ queryKey, queryHash, gcTime: options.gcTime });
    });
  }

  /** The data, from the cache while they are younger than `age` ms (0: always asks). */
  fetch<T>(source: QuerySource<T>, age = source.age): Promise<T> {
    const options = this.optionsOf({ ...source, age });
    this.renewOvertaken(this.cache.getQueryCache().find(options));
    return this.cache.fetchQuery(options);
  }

  /** What the cache holds, of any age. */
  get<T>(key: QueryKey): T | undefined {
    return this.cache.getQueryData<T>(normalize(key));
  }

  /** Puts in what a write has answered, so that nobody needs to ask. */
  set<T>(key: QueryKey, data: T): void {
    this.markReadsOutdated(key);
    this.cache.setQueryData(normalize(key), data);
  }

  /** After a write: everything under these keys is old, and what is on the screen is read again. */
  invalidate(...keys: QueryKey[]): void {
    void this.refresh(...keys);
  }

  /** The same for whoever goes on only once the screen shows the new state. */
  async refresh(...keys: QueryKey[]): Promise<void> {
    await Promise.all(
      keys.map((key) => {
        this.markReadsOutdated(key);
        return this.cache.invalidateQueries({ queryKey: normalize(key) }, { cancelRefetch: false });
      }),
    );
  }

  /** After any write: whoever wants something next reads it afresh. Nothing is read now. */
  markAllOld(): void {
    for (const query of this.changeable()) {
      query.invalidate();
      if (query.state.fetchStatus === 'fetching') this.overtaken.add(query);
    }
  }

  /** Reads again what is on the screen and has aged, or has not been read since the last write. */
  refreshShown(): void {
    for (const query of this.changeable()) void this.renew(query);
  }

  /** The same without haste, one after the other: what the person asks for meanwhile does not wait in a queue. */
  async refreshShownInTurn(): Promise<void> {
    for (const query of this.changeable()) await this.renew(query);
  }

  /** Forgets what no longer exists. */
  remove(key: QueryKey): void {
    this.cache.removeQueries({ queryKey: normalize(key) });
  }

  /** At a sign-in: what is on the screen is read again, as the person who has come. */
  reset(): void {
    void this.cache.resetQueries();
  }

  /** At sign-out. */
  clear(): void {
    this.cache.clear();
  }

  /** For `query()` only. */
  optionsOf<T>(source: QuerySource<T>) {
    return {
      queryKey: normalize(source.key),
      queryFn: () => this.read(source),
      staleTime: source.age ?? DEFAULT_AGE,
      gcTime: source.keep ?? DEFAULT_KEEP,
    };
  }

  /** Asks once more when the record was changed meanwhile: the answer may be from before the change. */
  private async read<T>(source: QuerySource<T>): Promise<T> {
    const read = { key: normalize(source.key), isOutdated: false };
    this.reads.add(read);
    try {
      let data: T;
      do {
        read.isOutdated = false;
        data = await source.fetch();
      } while (read.isOutdated);
      return data;
    } finally {
      this.reads.delete(read);
    }
  }

  private changeable(): Query[] {
    const entries = this.cache.getQueryCache().getAll();
    return entries.filter(({ queryKey }) => !INDEPENDENT_ROOTS.some((root) => root === queryKey[0]));
  }

  private async renew(query: Query): Promise<void> {
    if (!query.isActive() || !query.isStale()) return;
    this.renewOvertaken(query);
    await this.cache.refetchQueries({ queryKey: query.queryKey, exact: true }, { cancelRefetch: false });
  }

  /** A read that is asked for after a write does not join one from before it. */
  private renewOvertaken(query: Query | undefined): void {
    if (query && this.overtaken.delete(query)) this.markReadsOutdated(query.queryKey as QueryKey);
  }

  private markReadsOutdated(key: QueryKey): void {
    for (const read of this.reads) if (partialMatchKey(read.key, normalize(key))) read.isOutdated = true;
  }
}

/** The same question may be answered a moment later. Whoever has waited for a time limit hears of it at once. */
function isPassing(error: Error): boolean {
  return !isRefusal(error) && !isTimeout(error);
}

function normalize([root, ...parts]: QueryKey): QueryKey {
  return [root, ...parts.map((part) => (typeof part === 'number' ? String(part) : part))];
}
