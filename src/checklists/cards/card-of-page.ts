import { computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { type IdName, requireIds } from '../require-ids';
import { ToDosProvider } from '../shared/to-dos-provider';

/**
 * The ids and records of a page about a card, by its parameters `taskListId`, `addressId`, `roomId` (the card) and
 * `toDoId`. If a `required` one is missing, the editor opens instead.
 */
export function cardOfPage(...required: IdName[]) {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const toDos = inject(ToDosProvider);
  const queries = inject(QueryClient);

  const idOf = (name: IdName) => Number(params.get(name)) || 0;
  const [listId, addressId, cardId, toDoId] = [
    idOf('taskListId'),
    idOf('addressId'),
    idOf('roomId'),
    idOf('toDoId'),
  ];
  const hasIds = requireIds(...required);
  const cards = query(() => (hasIds && listId ? toDos.getListDetail(listId) : null));
  const listValues = { taskListId: listId, ...(addressId && { addressId }) };
  const values = { ...listValues, roomId: cardId };

  return {
    listId,
    addressId,
    cardId,
    toDoId,
    /** The parameters for another page about the same card. */
    values,
    cards,
    /** Reads the cards as the back end has them now. */
    readCards: () => queries.fetch(toDos.getListDetail(listId), 0),
    /** Reads the custom fields that the to-do has now. */
    readFields: async () => {
      const stored = await queries.fetch(toDos.getListDetail(listId), 0);
      return stored.flatMap(({ tasks }) => tasks).find(({ id }) => id === toDoId)?.options ?? [];
    },
    card: computed(() => cards.data()?.find(({ id }) => id === cardId)),
    toDo: computed(() =>
      cards
        .data()
        ?.flatMap(({ tasks }) => tasks)
        .find(({ id }) => id === toDoId),
    ),
    returnToList: () => panel.returnTo(params, 'to-dos', listValues),
    /** Opens the card, or without a card the editor. */
    returnToCard: () => panel.returnTo(params, cardId ? 'card' : 'to-dos', cardId ? values : listValues),
  };
}

export type CardOfPage = ReturnType<typeof cardOfPage>;
