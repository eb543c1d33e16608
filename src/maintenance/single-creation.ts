import { inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { isRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import type { IssueReport } from '~/models/issue-report';

/** What a record is known by before it has an id. */
type Words = readonly (string | number | null | undefined)[];

interface Unanswered {
  words: string;
  /** The ids of the records that had these words before. */
  former: number[];
}

export function taskWords(task: Partial<Pick<IssueReport, 'address_id' | 'title' | 'description'>>): Words {
  return [task.address_id, task.title, task.description];
}

const joined = (words: Words): string => words.map((word) => String(word ?? '').trim()).join('\n');

/**
 * Makes a page's one record, also when an answer is lost: the next press looks for it in its list first. Unlike
 * `Steps` it remembers among the page's values, as the page may end between two presses.
 *
 *     private readonly creation = new SingleCreation(this.plans.maintenancePlans(), ({ name }) => [name]);
 *     await this.creation.save([plan.name], { create: () => …, update: (id) => … });
 */
export class SingleCreation<T extends { id: number }> {
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);

  constructor(
    private readonly list: QuerySource<T[]>,
    private readonly wordsOf: (record: T) => Words,
  ) {}

  /** `update` brings a record that has arrived in line with what was entered since. */
  async save<Result>(
    words: Words,
    { create, update }: { create: () => Promise<Result>; update: (id: number) => Promise<Result> },
  ): Promise<Result> {
    const earlier = this.params.get<Unanswered[]>('unanswered') ?? [];
    const records = await this.queries.fetch(this.list, earlier.length ? 0 : undefined);
    const idsWith = (text: string) =>
      records.filter((record) => joined(this.wordsOf(record)) === text).map(({ id }) => id);
    const [arrived] = earlier.flatMap((sent) =>
      idsWith(sent.words).filter((id) => !sent.former.includes(id)),
    );

    const text = joined(words);
    if (!arrived) this.params.set({ unanswered: [...earlier, { words: text, former: idsWith(text) }] });
    try {
      const result = await (arrived ? update(arrived) : create());
      this.params.set({ unanswered: undefined });
      return result;
    } catch (error) {
      if (isRefusal(error)) this.params.set({ unanswered: earlier });
      throw error;
    }
  }
}
