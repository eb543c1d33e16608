import type { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import type { ToDoList } from '~/models/to-do-list';
import type { NewList, ToDosProvider } from './shared/to-dos-provider';

const wordsOf = ({ title, description }: Pick<ToDoList, 'title' | 'description'>): string =>
  `${title}\n${description?.trim() ?? ''}`;

/** Makes one list, however often it is asked to, and also when an answer is lost. */
export class ListCreation {
  private readonly steps = new Steps();
  /** The lists that were there before the first try, and the words of those that were sent since. */
  private former?: readonly ToDoList[];
  private readonly sent = new Set<string>();

  constructor(
    private readonly toDos: ToDosProvider,
    private readonly queries: QueryClient,
  ) {}

  /** Resolves with the list as it was made, which may be by an earlier wish. */
  create(wish: (former: readonly ToDoList[]) => NewList): Promise<ToDoList> {
    return this.steps.create(
      'list',
      async () => {
        const list = wish((this.former ??= await this.queries.fetch(this.toDos.allLists)));
        this.sent.add(wordsOf(list));
        return this.toDos.createList(list);
      },
      async () =>
        (await this.queries.fetch(this.toDos.allLists, 0)).find(
          (list) => this.sent.has(wordsOf(list)) && !this.former?.some(({ id }) => id === list.id),
        ),
    );
  }
}
