import { z } from 'zod';
import {
  addList,
  addToDo,
  cardsOf,
  getCard,
  itemsByCard,
  orderItems,
  removeList,
  removeToDo,
  type Card,
} from '../checklists/cards.ts';
import { serveCleanings } from '../checklists/defaults.ts';
import { text } from '../http.ts';
import { beginDueChecklists } from '../jobs/checklist.ts';
import { checklists, sections, toDos, type Checklist, type ToDo } from '../records/checklist.ts';
import { rooms } from '../records/room.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { cellsOf, readChange, readSheet, refuse, writeSheet, type Row } from './sheet.ts';

const columns = [
  'checklist_id',
  'checklist',
  'card_id',
  'card',
  'to_do_id',
  'to_do',
  'note',
  'important',
  'estimated_time',
] as const;
type SheetRow = Row<(typeof columns)[number]>;

interface CardRows {
  card: Card;
  rows: SheetRow[];
}

const toDoFields = z
  .object({
    to_do: z.string('Please enter the name of the to-do.').pipe(text.trim()),
    note: text.nullable(),
    important: z.stringbool('Please enter yes or no.').nullable().transform(Boolean),
    estimated_time: z.coerce.number().int().min(0),
  })
  .partial()
  .transform(({ to_do, important, ...rest }) => ({ ...rest, title: to_do, is_important: important }));

const toDoCells = (toDo: Stored<ToDo>) => ({
  to_do_id: toDo.id,
  to_do: toDo.title,
  note: toDo.note,
  important: toDo.is_important ? 'yes' : 'no',
  estimated_time: toDo.estimated_time,
});

/** Writes a row for each to-do. A list or card without to-dos gets one row, too. */
export function exportChecklists(session: Session): string[] {
  const { store, account } = session;
  const itemsOf = itemsByCard(store, account.id);
  const orOne = <T>(rows: T[]): Partial<T>[] => (rows.length ? rows : [{}]);
  const rowsOfCard = (card: Card) =>
    orOne(itemsOf(card).tasks.map(toDoCells)).map((row) => ({ ...row, card_id: card.id, card: card.name }));
  const rows = session
    .list(checklists)
    .flatMap((list) =>
      orOne(cardsOf(store, account.id, list).flatMap(rowsOfCard)).map((row) =>
        cellsOf(columns, { ...row, checklist_id: list.id, checklist: list.title }),
      ),
    );
  return writeSheet(columns, rows);
}

/**
 * Replaces the account's checklists by those in the file. A row names its list, card and to-do by id, or else by name.
 * Records that stay keep what the file doesn't show: defaults, fields, notes and photos.
 */
export function importChecklists(session: Session, file: string): void {
  const { store, account } = session;
  const rows = readSheet(columns, file);
  beginDueChecklists(store, account.id);
  const before = session.list(checklists);
  // Includes cards that are on no list any more: an earlier export brings a room back, instead of adding a section with
  // its name.
  const cardIds = new Set(rows.map(({ cells }) => Number(cells.card_id)).filter(Number.isInteger));
  const cardsBefore = [...cardIds].flatMap((id) => getCard(store, account.id, id) ?? []);

  const lists = groupRows(rows, 'checklist', {
    known: before,
    namesakes: before,
    nameOf: ({ title }) => title,
    add: (title) => serveCleanings(store, account.id, addList(store, account.id, { title })),
    rename: ({ id }, title) => store.update(checklists, account.id, id, { title }),
  });
  // Collects each card's rows from all lists.
  const cards = new Map<number, CardRows>();
  for (const [list, ofList] of lists) {
    const own = cardsOf(store, account.id, list);
    const grouped = groupCards(session, ofList, cardsBefore, own);
    const card_ids = [...grouped.keys()].map(({ id }) => id);
    if (card_ids.join() !== own.map(({ id }) => id).join()) {
      store.update<Checklist>(checklists, account.id, list.id, { card_ids });
    }
    for (const [card, ofCard] of grouped) {
      cards.set(card.id, { card, rows: [...(cards.get(card.id)?.rows ?? []), ...ofCard] });
    }
  }
  moveToDos(session, [...cards.values()]);
  replaceToDos(session, [...cards.values()]);
  for (const list of before) if (!lists.has(list)) removeList(store, account.id, list);
}

function groupCards({ store, account }: Session, rows: SheetRow[], known: Card[], own: Card[]) {
  const withCard = rows.filter(({ cells }) => (cells.card_id + cells.card + cells.to_do).trim());
  const byId = new Map([...known, ...own].map((card) => [card.id, card]));
  return groupRows<Card>(withCard, 'card', {
    known: [...byId.values()],
    namesakes: own,
    nameOf: ({ name }) => name,
    add: (name) => ({
      ...store.create(sections, account.id, { name }),
      type: 'group',
      category: 'group',
      floor: null,
    }),
    rename: ({ id, type }, name) =>
      store.update<{ name: string }>({ name: (type === 'room' ? rooms : sections).name }, account.id, id, {
        name,
      }),
  });
}

interface Level<T> {
  /** The records that a row can name by id. */
  known: readonly T[];
  /** The records that a row can name by their name. */
  namesakes: readonly T[];
  nameOf: (record: T) => string;
  add: (name: string) => T;
  rename: (record: T, name: string) => unknown;
}

/** Groups the rows by list or by card, which are added or renamed if necessary. */
function groupRows<T extends { id: number }>(
  rows: SheetRow[],
  column: 'checklist' | 'card',
  { known, namesakes, nameOf, add, rename }: Level<T>,
): Map<T, SheetRow[]> {
  const byId = new Map(known.map((record) => [record.id, record]));
  const namedBy = (row: SheetRow) => byId.get(Number(row.cells[`${column}_id`]));
  const nameIn = (row: SheetRow) =>
    text.safeParse(row.cells[column]).data?.trim() || refuse(row, `Please enter the name of the ${column}.`);

  const byName = new Map(namesakes.map((record) => [nameOf(record).trim(), record]));
  for (const row of rows) {
    const record = namedBy(row);
    if (!record) continue;
    if (row.cells[column] !== nameOf(record)) rename(record, nameIn(row));
    byName.set(row.cells[column].trim(), record);
  }
  return Map.groupBy(rows, (row) => {
    const record = namedBy(row) ?? byName.get(nameIn(row)) ?? add(nameIn(row));
    if (!namedBy(row)) byName.set(nameIn(row), record);
    return record;
  });
}

/** Moves each to-do, with its fields and photos, that the file has only on other cards. */
function moveToDos({ store, account }: Session, cards: CardRows[]): void {
  const places = Map.groupBy(
    cards.flatMap(({ card, rows }) =>
      rows.map(({ cells }) => ({ id: Number(cells.to_do_id), card_id: card.id })),
    ),
    ({ id }) => id,
  );
  for (const toDo of store.list(toDos, account.id)) {
    const named = places.get(toDo.id)?.map(({ card_id }) => card_id);
    if (named && !named.includes(toDo.card_id))
      store.update(toDos, account.id, toDo.id, { card_id: named[0] });
  }
}

function replaceToDos({ store, account }: Session, cards: CardRows[]): void {
  const itemsOf = itemsByCard(store, account.id);
  for (const { card, rows } of cards) {
    const before = itemsOf(card).tasks;
    const ids = new Set<number>();
    const named = new Set(rows.map(({ cells }) => Number(cells.to_do_id)));
    const seen = new Set<string>();
    for (const row of rows.filter(({ cells }) => (cells.to_do_id + cells.to_do + cells.note).trim())) {
      // The same id twice on one list is a copied row. On two lists it is the same to-do.
      const place = JSON.stringify([row.cells.checklist_id, row.cells.to_do_id]);
      const known =
        before.find(({ id }) => id === Number(row.cells.to_do_id) && !seen.has(place)) ??
        before.find(({ id, title }) => title === row.cells.to_do && !named.has(id) && !ids.has(id));
      seen.add(place);
      const change = readChange(row, known && cellsOf(columns, toDoCells(known)), toDoFields);
      const { id } = known ?? addToDo(store, account.id, card.id, { title: row.cells.to_do });
      if (Object.values(change).some((value) => value !== undefined))
        store.update(toDos, account.id, id, change);
      ids.add(id);
    }
    for (const { id } of before) if (!ids.has(id)) removeToDo(store, account.id, id);

    const standing = [...new Set([...before.map(({ id }) => id).filter((id) => ids.has(id)), ...ids])];
    if (standing.join() === [...ids].join()) continue;
    orderItems(
      store,
      account.id,
      card,
      [...ids].map((id) => ({ type: 'task', id })),
    );
  }
}
