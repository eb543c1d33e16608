import { Injectable } from '@angular/core';
import type { ToDoList } from '~/models/to-do-list';

const KEY = 'taskListId';

/** The list that the editor opens if none is named. */
@Injectable({ providedIn: 'root' })
export class LastOpenList {
  /** The list that was open last, else the first; null without lists. */
  getSelectedTaskListId(lists: readonly Pick<ToDoList, 'id'>[]): number | null {
    const last = Number(localStorage.getItem(KEY));
    return (lists.find(({ id }) => id === last) ?? lists[0])?.id ?? null;
  }

  remember(listId: number): void {
    localStorage.setItem(KEY, String(listId));
  }

  forget(): void {
    localStorage.removeItem(KEY);
  }
}
