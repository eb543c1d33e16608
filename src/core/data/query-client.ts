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
 * The one cache of server data. Services describe what can be read, `query()` shows it, and this class serves code
 * that needs data once or has changed them:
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
 * All data become old with every write. `invalidate` also reads those on the screen again at once.
 * In keys, 5 and "5" are the same: ids come as numbers from records and as text from addresses.
 */
@Injectable({ providedIn: 'root' })
export class QueryClient {
  /** For `query()` and `pagedQuery()` only. */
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
  /** Entries that were being read when a write ended: their answer may be old when it comes. */
  private readonly overtaken = new WeakSet<object>();

  constructor() {
    // Tells the library if there is no connection at the start. When the connection comes back, shown data are read
    // again if they are old or could not be read.
    onlineManager.setOnline(navigator.onLine);
    this.cache.mount();
    this.cache.getQueryCache().subscribe(({ type, query }) => {
      if (type === 'observerAdded') this.renewOvertaken(query);
      if (type !== 'observerRemoved' || query.getObserversCount()) return;
      // Drops the options with the functions of a closed page: they would keep the page in memory as long as the data.
      const { queryKey, queryHash, options } = query;
      query.setOptions({ queryKey, queryHash, gcTime: options.gcTime });
    });
  }

  /** The data, from the cache while they are younger than `age` ms (0: always from the back end). */
  fetch<T>(source: QuerySource<T>, age = source.age): Promise<T> {
    const options = this.optionsOf({ ...source, age });
    this.renewOvertaken(this.cache.getQueryCache().find(options));
    return this.cache.fetchQuery(options);
  }

  /** The data in the cache, however old. */
  get<T>(key: QueryKey): T | undefined {
    return this.cache.getQueryData<T>(normalize(key));
  }

  /** Stores what a write has answered, so that nobody needs to read it. */
  set<T>(key: QueryKey, data: T): void {
    this.markReadsOutdated(key);
    this.cache.setQueryData(normalize(key), data);
  }

  /** Marks everything under these keys as old after a write, and reads again what is on the screen. */
  invalidate(...keys: QueryKey[]): void {
    void this.refresh(...keys);
  }

  /** Like `invalidate`, but resolves once the screen shows the new state. */
  async refresh(...keys: QueryKey[]): Promise<void> {
    await Promise.all(
      keys.map((key) => {
        this.markReadsOutdated(key);
        return this.cache.invalidateQueries({ queryKey: normalize(key) }, { cancelRefetch: false });
      }),
    );
  }

  /** Marks all data but `INDEPENDENT_ROOTS` as old after any write, but reads nothing yet. */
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

  /** Like `refreshShown`, but reads one after the other: what the person asks for meanwhile need not wait. */
  async refreshShownInTurn(): Promise<void> {
    for (const query of this.changeable()) await this.renew(query);
  }

  /** Forgets what no longer exists. */
  remove(key: QueryKey): void {
    this.cache.removeQueries({ queryKey: normalize(key) });
  }

  /** After a sign-in or a change of account type: drops all data, and reads again what is on the screen. */
  reset(): void {
    void this.cache.resetQueries();
  }

  /** Called when an account leaves the device. */
  clear(): void {
    this.cache.clear();
  }

  /** For `query()` and `pagedQuery()` only. */
  optionsOf<T>(source: QuerySource<T>) {
    return {
      queryKey: normalize(source.key),
      queryFn: () => this.read(source),
      staleTime: source.age ?? DEFAULT_AGE,
      gcTime: source.keep ?? DEFAULT_KEEP,
    };
  }

  /** Reads again if the record was changed during the read: the answer may be from before the change. */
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

  /** Repeats a read that began before a write: later callers must not get its old answer. */
  private renewOvertaken(query: Query | undefined): void {
    if (query && this.overtaken.delete(query)) this.markReadsOutdated(query.queryKey as QueryKey);
  }

  private markReadsOutdated(key: QueryKey): void {
    for (const read of this.reads) if (partialMatchKey(read.key, normalize(key))) read.isOutdated = true;
  }
}

/** Whether a second try makes sense. Not after a timeout: the person has waited long enough. */
function isPassing(error: Error): boolean {
  return !isRefusal(error) && !isTimeout(error);
}

function normalize([root, ...parts]: QueryKey): QueryKey {
  return [root, ...parts.map((part) => (typeof part === 'number' ? String(part) : part))];
}
