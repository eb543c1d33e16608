import type { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import type { ToDoList } from '~/models/to-do-list';
import type { NewList, ToDosProvider } from './shared/to-dos-provider';

const identityOf = ({ title, description }: Pick<ToDoList, 'title' | 'description'>): string =>
  `${title}\n${description?.trim() ?? ''}`;

/** Makes a single list, also if `create` is called again or an answer is lost. */
export class ListCreation {
  private readonly steps = new Steps();

  constructor(
    private readonly toDos: ToDosProvider,
    private readonly queries: QueryClient,
  ) {}

  /** Resolves with the list as it was made, perhaps by an earlier call. */
  async create(wish: (former: readonly ToDoList[]) => NewList): Promise<ToDoList> {
    const former = await this.queries.fetch(this.toDos.allLists);
    const list = wish(former);
    return this.steps.create(
      'list',
      () => this.toDos.createList(list),
      async () =>
        (await this.queries.fetch(this.toDos.allLists, 0)).find(
          (other) => identityOf(other) === identityOf(list) && !former.some(({ id }) => id === other.id),
        ),
    );
  }
}
