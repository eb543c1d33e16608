import { InjectionToken, inject } from '@angular/core';
import { isRefusal } from '../http/api-error';
import { PageParams } from '../navigation/page-params';
import { QueryClient, type QuerySource } from './query-client';

/** What a record is known by before it has an id. */
export type Words = readonly (string | number | null | undefined)[];

/** A creation that was sent without an answer. */
interface Unanswered {
  words: string;
  /** The ids of the records that had these words before. */
  former: number[];
}

/** The last ones of any page, by list: who is told of a failure may well leave, come back and try the same again. */
const LEFT_BEHIND = new InjectionToken('LEFT_BEHIND', {
  factory: () => new Map<string, { sent: Unanswered[]; at: number }>(),
});
const COMING_BACK_MS = 10 * 60_000;

const joined = (words: Words): string => words.map((word) => String(word ?? '').trim()).join('\n');

/**
 * Makes a page's one record. It may arrive though its answer is lost, so its list decides: that is read after such a
 * failure, and again before the next try. Unlike `Steps` it remembers among the page's values, as the page may end
 * between two presses. Create it where `inject()` works.
 *
 *     private readonly creation = new SingleCreation(this.plans.maintenancePlans(), ({ name }) => [name]);
 *     await this.creation.save([plan.name], { create: () => …, update: (id) => … });
 */
export class SingleCreation<T extends { id: number }> {
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly leftBehind = inject(LEFT_BEHIND);
  private readonly name: string;

  /** `hasFailed`: for records that came to nothing, such as a declined charge. */
  constructor(
    private readonly list: QuerySource<readonly T[]>,
    private readonly wordsOf: (record: T) => Words,
    private readonly hasFailed: (record: T) => boolean = () => false,
  ) {
    this.name = JSON.stringify(list.key);
  }

  /** `update` brings a record that has arrived in line with what was entered since. */
  async save<Result>(
    words: Words,
    { create, update }: { create: () => Promise<Result>; update: (id: number) => Promise<Result> },
  ): Promise<Result> {
    const text = joined(words);
    const earlier = this.params.get<Unanswered[]>('unanswered') ?? this.pickUp(text);
    // A read under way may be from before the record came.
    const isCacheEnough = !earlier.length && this.list.age !== 0;
    const records = await (isCacheEnough ? this.queries.fetch(this.list) : this.list.fetch());
    let arrived = this.findArrived(earlier, records);
    if (!arrived) {
      const former = records.filter((record) => joined(this.wordsOf(record)) === text).map(({ id }) => id);
      const sent = { words: text, former };
      this.remember([...earlier, sent]);
      try {
        const result = await create();
        this.remember([]);
        return result;
      } catch (error) {
        if (isRefusal(error)) this.remember(earlier);
        else arrived = this.findArrived([sent], await this.list.fetch().catch(() => []));
        if (!arrived) throw error;
      }
    }
    this.queries.markAllOld();
    const result = await update(arrived.id);
    this.remember([]);
    return result;
  }

  private findArrived(sent: readonly Unanswered[], records: readonly T[]): T | undefined {
    return records.find(
      (record) =>
        !this.hasFailed(record) &&
        sent.some(
          ({ words, former }) => words === joined(this.wordsOf(record)) && !former.includes(record.id),
        ),
    );
  }

  private pickUp(text: string): Unanswered[] {
    const left = this.leftBehind.get(this.name);
    return left && Date.now() - left.at < COMING_BACK_MS
      ? left.sent.filter(({ words }) => words === text)
      : [];
  }

  /** With the page too, so that it outlives a reload. */
  private remember(sent: Unanswered[]): void {
    this.leftBehind.set(this.name, { sent, at: Date.now() });
    this.params.set({ unanswered: sent.length ? sent : undefined });
  }
}
