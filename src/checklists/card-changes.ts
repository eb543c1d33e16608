import type { ToDo, ToDoCard } from '~/models/to-do-card';
import { type ItemRef, itemsOf } from './card-items';
import { buildRoomIcons } from './shared/job-to-dos';

export type CardsChange = (cards: ToDoCard[]) => ToDoCard[];

type Shelf = 'tasks' | 'notes' | 'photos';
type ItemOn<S extends Shelf> = ToDoCard[S][number];

const changeCard =
  (cardId: number, change: (card: ToDoCard) => Partial<ToDoCard>): CardsChange =>
  (cards) =>
    cards.map((card) => (card.id === cardId ? { ...card, ...change(card) } : card));

const holds = (card: ToDoCard, shelf: Shelf, id: number) => card[shelf].some((item) => item.id === id);

const addItem = <S extends Shelf>(shelf: S, cardId: number, item: ItemOn<S>): CardsChange =>
  changeCard(cardId, (card) => {
    // Does not add the item twice: a read may have brought it already.
    if (holds(card, shelf, item.id)) return {};
    const order = item.order ?? (itemsOf(card).at(-1)?.record.order ?? 0) + 1;
    return { [shelf]: [...card[shelf], { ...item, order }] };
  });

const changeShelf =
  (shelf: Shelf, id: number, change: (items: { id: number }[]) => object[]): CardsChange =>
  (cards) =>
    cards.map((card) => (holds(card, shelf, id) ? { ...card, [shelf]: change(card[shelf]) } : card));

/** Puts the named items into their new order. All others keep their places. */
function reordered<T extends object>(all: readonly T[], named: readonly (T | undefined)[]): T[] {
  const moved = named.filter((item) => item !== undefined);
  const queue = [...moved];
  return all.map((item) => (moved.includes(item) ? (queue.shift() ?? item) : item));
}

const orderItems = (cardId: number, refs: readonly ItemRef[]): CardsChange =>
  changeCard(cardId, (card) => {
    const all = itemsOf(card);
    const named = refs.map((ref) => all.find(({ type, id }) => type === ref.type && id === ref.id));
    const ordered: Pick<ToDoCard, Shelf> = { tasks: [], notes: [], photos: [] };
    for (const [order, item] of reordered(all, named).entries()) {
      if (item.type === 'task') ordered.tasks.push({ ...item.record, order });
      else if (item.type === 'note') ordered.notes.push({ ...item.record, order });
      else ordered.photos.push({ ...item.record, order });
    }
    return ordered;
  });

/** What each write does to the cards of a list. The screen shows this until the cards have been read again. */
export const cardChanges = {
  addCard:
    (card: ToDoCard): CardsChange =>
    (cards) =>
      cards.some(({ id }) => id === card.id) ? cards : buildRoomIcons([...cards, card]),
  renameCard: (cardId: number, name: string) => changeCard(cardId, () => ({ name })),
  removeCard:
    (cardId: number): CardsChange =>
    (cards) =>
      cards.filter(({ id }) => id !== cardId),
  orderCards:
    (cardIds: readonly number[]): CardsChange =>
    (cards) =>
      reordered(
        cards,
        cardIds.map((id) => cards.find((card) => card.id === id)),
      ),
  addItem,
  addToDos:
    (cardIds: readonly number[], toDos: readonly ToDo[]): CardsChange =>
    (cards) =>
      cardIds.reduce((changed, cardId, position) => {
        const toDo = toDos[position];
        return toDo ? addItem('tasks', cardId, toDo)(changed) : changed;
      }, cards),
  changeItem: <S extends Shelf>(shelf: S, id: number, changes: Partial<ItemOn<S>>) =>
    changeShelf(shelf, id, (items) => items.map((item) => (item.id === id ? { ...item, ...changes } : item))),
  removeItem: (shelf: Shelf, id: number) =>
    changeShelf(shelf, id, (items) => items.filter((item) => item.id !== id)),
  orderItems,
  orderToDos: (cardId: number, toDoIds: readonly number[]) =>
    orderItems(
      cardId,
      toDoIds.map((id) => ({ type: 'task', id })),
    ),
};
