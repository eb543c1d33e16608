import type { RoomObject } from '../../src/models/room-object.ts';
import { addToDo, cardsOf, removeToDo } from '../checklists/cards.ts';
import { fail } from '../http.ts';
import { checklists, toDos } from '../records/checklist.ts';
import { items, type Item, type Strategy } from '../records/item.ts';
import type { Session } from '../session.ts';
import type { Store, Stored } from '../store.ts';

const listsIn = (strategies: Strategy[]) =>
  strategies.flatMap((way) => (way.type === 'task' ? way.address_task_lists : []));

const cardsNamedBy = (item: Item | undefined): number[] =>
  listsIn(item?.strategies ?? []).flatMap((list) => list.address_task_group_ids);

/** A list's cards, if the user sees the list. */
function cardIdsOf(session: Session, id: number): number[] | undefined {
  const list = session.get(checklists, id);
  return list && cardsOf(session.store, session.account.id, list).map((card) => card.id);
}

/** The checklists on which an item can be counted, with their cards. */
export const showCountingLists = (session: Session): RoomObject['address_task_lists'] =>
  session
    .list(checklists)
    .toReversed()
    .map((list) => ({
      id: list.id,
      title: list.title,
      address_task_groups: cardsOf(session.store, session.account.id, list).map(({ id, name }) => ({
        id,
        name,
      })),
    }));

export function checkCards(session: Session, strategies: Strategy[]): void {
  for (const { address_task_list_id, address_task_group_ids } of listsIn(strategies)) {
    const cards =
      cardIdsOf(session, address_task_list_id) ?? fail(422, 'This checklist does not exist any more.');
    if (address_task_group_ids.some((id) => !cards.includes(id)))
      fail(422, 'This card is not on this checklist.');
  }
}

/** Leaves out deleted checklists and cards: a form sends back what it was given, and `checkCards` would refuse them. */
export const showStrategies = (session: Session, strategies: Strategy[]): Strategy[] =>
  strategies.map((way) => {
    if (way.type !== 'task') return way;
    const address_task_lists = way.address_task_lists.flatMap((list) => {
      const cards = cardIdsOf(session, list.address_task_list_id);
      if (!cards) return [];
      return {
        ...list,
        address_task_group_ids: list.address_task_group_ids.filter((id) => cards.includes(id)),
      };
    });
    return { ...way, address_task_lists };
  });

/** Puts a to-do that counts the item on each card that the item newly names. */
export function startCounting(store: Store, account: number, item: Stored<Item>, before?: Item): void {
  const { id, name, category_id } = item;
  const known = before?.name === name ? cardsNamedBy(before) : [];
  for (const card of cardsNamedBy(item).filter((card) => !known.includes(card))) {
    if (countsOn(store, account, card, name).length) continue;
    addToDo(store, account, card, {
      title: `Count ${name}`,
      options: [{ name: 'Take Inventory', notes: `Count # of ${name}`, required: true }],
      counts: { name, category_id, item_id: id },
      is_for_restocking: true,
    });
  }
}

/** After an item has changed, removes the counting to-dos that no item of this name needs any more. */
export function stopCounting(store: Store, account: number, before: Item): void {
  const cards = cardsNamedBy(before);
  if (!cards.length) return;
  const namesakes = store.list(items, account).filter(({ name }) => name === before.name);
  const wanted = new Set(namesakes.flatMap(cardsNamedBy));
  for (const card of cards.filter((card) => !wanted.has(card))) {
    for (const toDo of countsOn(store, account, card, before.name)) {
      if (toDo.is_for_restocking) removeToDo(store, account, toDo.id);
    }
  }
}

const countsOn = (store: Store, account: number, card: number, name: string) =>
  store.list(toDos, account).filter(({ card_id, counts }) => card_id === card && counts?.name === name);
