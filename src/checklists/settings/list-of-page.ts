import { computed, inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import type { ToDoList } from '~/models/to-do-list';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { requireIds } from '../require-ids';
import { ToDosProvider } from '../shared/to-dos-provider';

export interface ListOfPage {
  id: number;
  lists: Query<ToDoList[]>;
  /** Undefined until it has come, and when it is gone. */
  list: () => ToDoList | undefined;
  /** Back to the editor, or to the page that the opener has named as `finishPage`. */
  finish(): Promise<void>;
}

/**
 * The list that a page was opened for, by its parameter `taskListId`. A page without one leads to the editor.
 * `<app-list-missing>` stands in the place of a list that is not there.
 */
export function listOfPage(): ListOfPage {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const toDos = inject(ToDosProvider);

  const id = Number(params.get('taskListId'));
  const hasId = requireIds('taskListId');
  // Others edit them too: every opening reads them afresh.
  const lists = query(() => (hasId ? { ...toDos.allLists, age: 0 } : null));
  return {
    id,
    lists,
    list: computed(() => lists.data()?.find((list) => list.id === id)),
    finish() {
      const addressId = params.get<number>('addressId');
      const values = { taskListId: id, ...(addressId && { addressId }) };
      return panel.returnTo(params, params.get<string>('finishPage') ?? 'to-dos', values);
    },
  };
}
