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
  /** Undefined before the list has been read, and if it is gone. */
  list: () => ToDoList | undefined;
  /** Opens `finishPage`, or without it the editor. */
  finish(): Promise<void>;
}

/**
 * The list that a page was opened for, by its parameter `taskListId`. Without the parameter the editor opens instead.
 * If the list is missing, show `<app-list-missing>`.
 */
export function listOfPage(): ListOfPage {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const toDos = inject(ToDosProvider);

  const id = Number(params.get('taskListId'));
  const hasId = requireIds('taskListId');
  // Other people edit the lists, too, so each opening reads them again.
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
