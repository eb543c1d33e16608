import { z } from 'zod';
import type { TaskCategoryOption } from '../../src/models/to-do-card.ts';
import {
  addToDo,
  findCard,
  itemsByCard,
  orderItems,
  removeToDo,
  reordered,
  takeOffList,
} from '../checklists/cards.ts';
import { showCard, showCards, showToDo } from '../checklists/views.ts';
import { body, fail, given, id, optionalText, text, type App, type Call, requiredName } from '../http.ts';
import { addresses } from '../records/address.ts';
import {
  checklists,
  fieldTypes,
  sections,
  taskTypes,
  toDos,
  type Checklist,
  type Counted,
  type ToDo,
  type ToDoField,
} from '../records/checklist.ts';
import { itemNamed, items } from '../records/item.ts';
import { photoNotes } from '../records/photo-note.ts';
import { rooms } from '../records/room.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Change, Stored } from '../store.ts';

const base = '/api/v1/customer';
const listPath = `${base}/task-lists/:list{[0-9]+}`;
const cardPath = `${base}/address-task-groups/:id{[0-9]+}`;
const toDosPath = `${base}/addresses/:property{[0-9]+}/task-lists/:list{[0-9]+}/tasks`;

const notOnList = 'This card is not on this checklist.';
const named = z.object({ name: requiredName('Please enter the name of the card.') });
const ofList = z.object({ address_task_list_id: id });
/**
 * Turns `3,,5` into 3 and 5. Empty parts must go before the conversion, because an empty string
 * would otherwise become the number 0. A part that isn't a number is refused.
 */
const joinedIds = text
  .transform((ids) => ids.split(',').filter(Boolean))
  .pipe(z.array(z.coerce.number<string>()));

/**
 * A field type's id is its position in `fieldTypes` counted from 1, so 1 is the first entry and 0
 * or an id past the end is refused. The choices in `allowed_values` are trimmed and blank ones
 * dropped: `a, ,b` gives `a` and `b`.
 */
const field = z
  .object({
    id: z.number('Please select a field type.'),
    notes: optionalText,
    required: z.boolean().nullish(),
    allowed_values: optionalText,
  })
  .transform(({ id, notes, required, allowed_values }): ToDoField => ({
    name: fieldTypes[id - 1] ?? fail(422, 'This field type does not exist.'),
    notes: notes ?? null,
    required: required ?? false,
    allowed_values: (allowed_values ?? '').split(',').flatMap((choice) => choice.trim() || []),
  }));

/**
 * Creating uses all of these rules, and changing uses their partial form, in which even the title
 * may be missing. `room_object` and `room_object_id` accept null besides being left out, a
 * difference `readCounted` depends on.
 */
const toDoFields = z.object({
  title: requiredName('Please enter the name of the to-do.'),
  note: optionalText,
  estimated_time: given(z.number().int().min(0)),
  is_important: given(z.boolean()),
  task_type: given(z.enum(taskTypes)),
  task_category_options: given(z.array(field)),
  room_object: z
    .object({
      name: requiredName('Please enter the name of the item.'),
      genome_category_id: id.nullish(),
    })
    .nullish(),
  room_object_id: id.nullish(),
});
type ToDoInput = Change<z.output<typeof toDoFields>>;

export default function (app: App): void {
  app.get(`${base}/task-category-options`, (c) => {
    signedIn(c);
    // Must count from 1 as `field` does, or the ids handed out here would select the wrong type
    // when sent back.
    return c.json(fieldTypes.map((name, position): TaskCategoryOption => ({ id: position + 1, name })));
  });

  app.get(`${listPath}/tasks`, (c) => {
    const session = signedIn(c);
    return c.json(showCards(find(session, checklists, c.req.param('list')), session));
  });

  app.post(`${base}/address-task-groups`, async (c) => {
    const session = signedIn(c);
    // A new card is always a section and is on no checklist until it is added to one.
    const { id } = session.store.create(sections, session.account.id, await body(c, named));
    return c.json(showCard(findCard(session, id), { tasks: [], notes: [], photos: [] }, session));
  });

  app.put(cardPath, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const change = await body(c, named);
    const card = findCard(session, c.req.param('id'));
    // Rooms and sections are stored apart, so the card's type decides which record gets the new
    // name.
    if (card.type === 'room') store.update(rooms, account.id, card.id, change);
    else store.update(sections, account.id, card.id, change);
    return c.json(showCard({ ...card, ...change }, itemsByCard(store, account.id)(card), session));
  });

  app.post(`${cardPath}/add-to-task-list`, async (c) => {
    const session = signedIn(c);
    const list = find(session, checklists, (await body(c, ofList)).address_task_list_id);
    const { id } = findCard(session, c.req.param('id'));
    // The set makes adding a card twice harmless: adding 7 to 4, 7 leaves 4, 7. A new card goes to
    // the end.
    return setCards(c, session, list, [...new Set([...list.card_ids, id])]);
  });

  app.post(`${cardPath}/remove-from-task-list`, async (c) => {
    const session = signedIn(c);
    const list = find(session, checklists, (await body(c, ofList)).address_task_list_id);
    // `cardOn` refuses with a 422 if the card isn't on this list, so nothing is taken off in that
    // case.
    takeOffList(session.store, session.account.id, list, cardOn(list, session, c.req.param('id')));
    return c.json({});
  });

  app.put(`${listPath}/set-groups-display-order`, async (c) => {
    const session = signedIn(c);
    const wish = await body(c, z.object({ address_task_group_ids_in_order: joinedIds }));
    const list = find(session, checklists, c.req.param('list'));
    return setCards(
      c,
      session,
      list,
      reordered(list.card_ids, wish.address_task_group_ids_in_order, notOnList),
    );
  });

  app.put(`${cardPath}/set-items-display-order`, async (c) => {
    const session = signedIn(c);
    const item = z.object({ type: z.enum(['task', 'note', 'photo']), id });
    const { items_in_order } = await body(c, z.object({ items_in_order: z.array(item) }));
    orderItems(session.store, session.account.id, findCard(session, c.req.param('id')), items_in_order);
    return c.json({});
  });

  app.put(`${listPath}/set-tasks-display-order`, async (c) => {
    const session = signedIn(c);
    const order = z.object({ address_task_group_id: id, address_task_ids_in_order: joinedIds });
    const { address_task_groups } = await body(c, z.object({ address_task_groups: z.array(order) }));
    const list = find(session, checklists, c.req.param('list'));
    // One transaction spans all the cards, so a card refused halfway doesn't leave the earlier
    // ones in a new order.
    session.store.transaction(() => {
      for (const { address_task_group_id, address_task_ids_in_order } of address_task_groups) {
        const tasks = address_task_ids_in_order.map((id) => ({ type: 'task' as const, id }));
        orderItems(session.store, session.account.id, cardOn(list, session, address_task_group_id), tasks);
      }
    });
    return c.json({});
  });

  app.post(toDosPath, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const cardIds = z.array(id).min(1, 'Please select cards to add checklist item.');
    const input = await body(c, toDoFields.extend({ address_task_group_ids: cardIds }));
    const list = find(session, checklists, c.req.param('list'));
    // Read once, ahead of the transaction, since every chosen card gets the same content.
    const change = readToDo(input, session, Number(c.req.param('property')));
    const created = store.transaction(() =>
      input.address_task_group_ids.map((card) => {
        // Each card gets a to-do of its own: cards 4 and 7 give two records, which can later be
        // changed separately. `addToDo` needs only the title, and the update then fills in the
        // other fields.
        const toDo = addToDo(store, account.id, cardOn(list, session, card).id, { title: input.title });
        return store.update(toDos, account.id, toDo.id, change) ?? toDo;
      }),
    );
    return c.json(created.map((toDo) => showToDo({ ...toDo, photo_notes: [] }, session)));
  });

  app.put(`${toDosPath}/:id{[0-9]+}`, async (c) => {
    const session = signedIn(c);
    const input = await body(c, toDoFields.partial());
    const { property, list, id } = c.req.param();
    const toDo = toDoOn(list, session, id);
    const change = readToDo(input, session, Number(property));
    // If the update returns nothing, the to-do as it was found is shown.
    const changed = session.store.update(toDos, session.account.id, toDo.id, change) ?? toDo;
    const photo_notes = session.list(photoNotes).filter(({ object_id }) => object_id === toDo.id);
    return c.json(showToDo({ ...changed, photo_notes }, session));
  });

  app.delete(`${toDosPath}/:id{[0-9]+}`, (c) => {
    const session = signedIn(c);
    removeToDo(session.store, session.account.id, toDoOn(c.req.param('list'), session, c.req.param('id')).id);
    return c.body(null, 204);
  });
}

/**
 * Writes the complete list, so callers must pass every card that is to stay, in its final order.
 */
function setCards(c: Call, { store, account }: Session, list: Stored<Checklist>, card_ids: number[]) {
  store.update(checklists, account.id, list.id, { card_ids });
  return c.json({});
}

/**
 * The id may be text from a path or a number from a body. The comparison therefore uses the id of
 * the card that was found, not the one passed in.
 */
function cardOn(list: Checklist, session: Session, id: string | number) {
  const card = findCard(session, id);
  return list.card_ids.includes(card.id) ? card : fail(422, notOnList);
}

/**
 * A to-do doesn't know its checklist, only its card. `cardOn` is called just for its refusal when
 * that card isn't on the list.
 */
function toDoOn(listId: string, session: Session, id: string): Stored<ToDo> {
  const toDo = find(session, toDos, id);
  cardOn(find(session, checklists, listId), session, toDo.card_id);
  return toDo;
}

/** `property` is where the list is being edited, or 0 if the account has no property yet. */
function readToDo(input: ToDoInput, session: Session, property: number): Change<ToDo> {
  // Called only to refuse a property the session can't find. 0 skips the check.
  if (property) find(session, addresses, property);
  const { title, note, estimated_time, is_important, task_type, task_category_options: options } = input;
  const counts = readCounted(input, session, property);
  return { title, note, estimated_time, is_important, task_type, options, counts };
}

function readCounted(
  { room_object, room_object_id }: ToDoInput,
  session: Session,
  address_id: number,
): Counted | null | undefined {
  // A named item wins over an id sent with it. The name needn't match a stored item: without a
  // match `item_id` is null and the name is kept as typed. The category comes from the input, not
  // from the item found.
  if (room_object) {
    const { name, genome_category_id } = room_object;
    const item = itemNamed(session.store, session.account.id, address_id, name);
    return { name, category_id: genome_category_id ?? null, item_id: item?.id ?? null };
  }
  // Here name and category are copied from the stored item, so the to-do keeps the values it had
  // at this moment.
  if (room_object_id) {
    const { id, name, category_id } = find(session, items, room_object_id);
    return { name, category_id, item_id: id };
  }
  // Null says that one of the two fields was sent as null, undefined that neither was sent.
  // Sending `room_object_id: null` alone gives null, and a change of title alone gives undefined.
  return room_object === null || room_object_id === null ? null : undefined;
}
