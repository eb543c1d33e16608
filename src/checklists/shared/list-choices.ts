import type { SelectItem } from '~/models/select-item';
import type { ToDoCard } from '~/models/to-do-card';
import type { ToDoList } from '~/models/to-do-list';

/** The values of the choices that are not lists. */
export const NO_LIST = 0;
export const ADD_LIST = -1;

export const listChoices = (lists: readonly ToDoList[]): SelectItem<number>[] =>
  lists.map(({ id, title }) => ({ value: id, viewValue: title, isName: true }));

/** The lists, followed by the choice to use none. */
export const getAllToDoListItems = (lists: readonly ToDoList[], noneLabel: string): SelectItem<number>[] => [
  ...listChoices(lists),
  { value: NO_LIST, viewValue: noneLabel },
];

/** The lists, followed by the choice to add one. Empty without lists. */
export const parseToDoFilterItems = (lists: readonly ToDoList[]): SelectItem<number>[] =>
  lists.length ? [...listChoices(lists), { value: ADD_LIST, viewValue: '+ Add List' }] : [];

export const parseRoomCheckboxItems = (cards: readonly ToDoCard[]): SelectItem<number>[] =>
  cards.map(({ id, name }) => ({ value: id, viewValue: name, isName: true }));
