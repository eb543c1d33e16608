import { inject } from '@angular/core';
import { isRefusal } from '../http/api-error';
import { PageParams } from '../navigation/page-params';
import { WrapperLocalStorageService } from '../storage/wrapper-local-storage-service';
import { QueryClient, type QuerySource } from './query-client';

/** What tells a record from others before it has an id. */
export type Identity = readonly (string | number | null | undefined)[];

/** A creation that was sent but got no answer. */
interface Unanswered {
  /** The list's key as text. */
  list: string;
  /** The identity as text. */
  words: string;
  /** The ids of older records with the same identity. */
  former: number[];
  at: number;
}

interface Calls<T, Result> {
  create: () => Promise<Result>;
  update?: (id: number, arrived: T) => Promise<Result>;
}

/**
 * The storage key for the unanswered creations of all pages. After a failure, people may leave, come back, even in a
 * new window, and try again.
 */
const LEFT_BEHIND = 'leftUnanswered';
const COMING_BACK_MS = 10 * 60_000;

const joined = (identity: Identity): string => identity.map((part) => String(part ?? '').trim()).join('\n');

/**
 * Creates a page's one record, and only once. The record may exist although the answer was lost, so the list of records
 * decides: it is read after such a failure, and again before the next try. Unlike `Steps`, this remembers its tries
 * when the page ends between two presses. Create it where `inject()` works.
 *
 *     private readonly creation = new SingleCreation(this.plans.maintenancePlans(), ({ name }) => [name]);
 *     await this.creation.save([plan.name], { create: () => …, update: (id) => … });
 *
 * If the records do not tell what they were created for, put that into the key of the list. Otherwise a page could take
 * the record of another page for its own.
 */
export class SingleCreation<T extends { id: number }> {
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(WrapperLocalStorageService);

  /** `hasFailed` tells whether a record came to nothing, such as a declined charge. */
  constructor(
    private readonly records: QuerySource<readonly T[]> | (() => QuerySource<readonly T[]>),
    private readonly identityOf: (record: T) => Identity,
    private readonly hasFailed: (record: T) => boolean = () => false,
  ) {}

  /**
   * `update` brings the record of an unanswered try in line with what was entered since. Leave it out if the identity
   * describes a record completely: then another identity makes another record.
   */
  save<Result>(identity: Identity, calls: Required<Calls<T, Result>>): Promise<Result>;
  save(identity: Identity, calls: Calls<T, unknown>): Promise<unknown>;
  async save(identity: Identity, { create, update }: Calls<T, unknown>): Promise<unknown> {
    const text = joined(identity);
    const sentHere = this.params.get<Unanswered[]>(this.name) ?? [];
    const mayBeIt = update ? sentHere : sentHere.filter((sent) => sent.words === text);
    const earlier = mayBeIt.length ? mayBeIt : this.pickUp(text);
    const tried = [text, ...earlier.map((sent) => sent.words)];
    const { list } = this;
    // After an unanswered try, the cache may still be reading an older list.
    const isCacheEnough = !earlier.length && list.age !== 0;
    const records = await (isCacheEnough ? this.queries.fetch(list) : list.fetch());
    let arrived = this.findArrived(earlier, records);
    if (!arrived) {
      const former = records.filter((record) => joined(this.identityOf(record)) === text).map(({ id }) => id);
      const sent = { list: this.name, words: text, former, at: Date.now() };
      this.remember(tried, [...earlier, sent]);
      try {
        const result = await create();
        this.remember(tried, []);
        return result;
      } catch (error) {
        if (isRefusal(error)) this.remember(tried, earlier);
        else arrived = this.findArrived([sent], await list.fetch().catch(() => []));
        if (!arrived) throw error;
      }
    }
    this.queries.markAllOld();
    try {
      const result = await update?.(arrived.id, arrived);
      this.remember(tried, []);
      return result;
    } finally {
      this.queries.refreshShown();
    }
  }

  private get list(): QuerySource<readonly T[]> {
    return typeof this.records === 'function' ? this.records() : this.records;
  }

  private get name(): string {
    return `unanswered ${JSON.stringify(this.list.key)}`;
  }

  private findArrived(sent: readonly Unanswered[], records: readonly T[]): T | undefined {
    return records.find(
      (record) =>
        !this.hasFailed(record) &&
        sent.some(
          ({ words, former }) => words === joined(this.identityOf(record)) && !former.includes(record.id),
        ),
    );
  }

  private pickUp(text: string): Unanswered[] {
    return this.leftBehind().filter(({ list, words }) => list === this.name && words === text);
  }

  private leftBehind(): Unanswered[] {
    const left = this.storage.getMultipleData<Unanswered[]>(LEFT_BEHIND) ?? [];
    return left.filter(({ at }) => Math.abs(Date.now() - at) < COMING_BACK_MS);
  }

  /** Stores `sent` in place of what was `tried`, on the device and among the page's values. */
  private remember(tried: readonly string[], sent: Unanswered[]): void {
    const others = this.leftBehind().filter(
      ({ list, words }) => list !== this.name || !tried.includes(words),
    );
    this.storage.setMultipleData(LEFT_BEHIND, [...others, ...sent]);
    this.params.set({ [this.name]: sent.length ? sent : undefined });
  }
}
