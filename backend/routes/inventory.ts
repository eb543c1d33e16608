/*
 * Lists, adds, changes and removes the items in a customer's properties, and handles the upkeep
 * tasks that belong to them. Each route takes the session first and looks records up through it,
 * then leaves the changes to the stock and upkeep modules and shapes the answer with the view
 * functions. Adding has two request forms, one item or many, which both end in addItems. Upkeep is
 * read from two collections: upkeep holds tasks with a next due date, pastUpkeep holds finished or
 * skipped ones.
 */
import { z } from 'zod';
import type { MaintenanceInstance } from '../../src/models/maintenance-instance.ts';
import type { RoomObject } from '../../src/models/room-object.ts';
import { body, fail, id, text, type App, type Call } from '../http.ts';
import { itemFields, readItem } from '../inventory/item-input.ts';
import { addItem, changeItem, ofItem, removeItem } from '../inventory/stock.ts';
import { recordUpkeep } from '../inventory/upkeep.ts';
import { showItem, showUpkeep, shownItems } from '../inventory/views.ts';
import { count, day, listOf, query } from '../query.ts';
import { addresses, localTime } from '../records/address.ts';
import { items, pastUpkeep, upkeep } from '../records/item.ts';
import { find, send, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';

const path = '/api/v1/customer/room-objects';
const one = `${path}/:id{[0-9]+}`;
const maintenances = '/api/v1/customer/room-object-maintenance-instances';

const entry = itemFields.extend({ category_id: id });
const properties = z.array(id).min(1, 'Please select at least one property.').max(5000);
const manyItems = z.object({ address_ids: properties, room_objects: z.array(entry).max(200) });
/**
 * A single item may name one property or several. The preprocess step makes a list of either: 7
 * becomes [7], [7, 8] stays as it is, and a missing or null value becomes [], which then fails
 * with the message about selecting a property.
 */
const oneItem = entry.extend({ address_id: z.preprocess((ids) => [ids ?? []].flat(), properties) });

const report = z.object({
  maintenance_id: id,
  room_object_id: id,
  status: z.enum(['completed', 'skipped']),
  maintained_at: z.union([day, z.iso.datetime({ offset: true })]),
});

export default function (app: App): void {
  app.get(path, (c) => {
    const session = signedIn(c);
    return sendList(c, session, session.list(items), shown(c));
  });

  app.get(one, (c) => {
    const session = signedIn(c);
    return send(c, session, find(session, items, c.req.param('id')), shown(c));
  });

  app.post(`${path}/create-many`, async (c) => {
    const session = signedIn(c);
    // The loose schema accepts any object and keeps its unknown keys, so this first read only
    // tells which of the two forms was sent. The body is then read again with the strict schema of
    // that form.
    if ('room_objects' in (await body(c, z.looseObject({})))) {
      return c.json(addItems(c, session, await body(c, manyItems)));
    }
    const { address_id, ...item } = await body(c, oneItem);
    // The single form answers with one item even if several were added: for properties 4 and 9 two
    // items are stored and the one for property 4 is returned.
    return c.json(addItems(c, session, { address_ids: address_id, room_objects: [item] })[0]);
  });

  app.put(one, async (c) => {
    const session = signedIn(c);
    const input = await body(c, itemFields);
    const before = find(session, items, c.req.param('id'));
    // The stored item goes in where addItems passes just the category, so the input is read
    // against the record as it was before the change.
    const change = readItem(session, before, withOwnPhoto(c, input));
    const item = changeItem(c.var, session.account.id, before, change, session.user.first_name);
    return c.json(showItem(item, session));
  });

  app.post(`${one}/inactivate`, (c) => {
    const session = signedIn(c);
    removeItem(c.var, session.account.id, find(session, items, c.req.param('id')), session.user.first_name);
    return c.json({});
  });

  app.get(`${maintenances}/to-do`, (c) => {
    const session = signedIn(c);
    const wish = query(c, z.object({ address_id: id, upcoming_days: count.default(30) }));
    const property = find(session, addresses, wish.address_id).id;
    // The period is counted from the current time at the property, not on the server, so the last
    // day can differ between properties in different time zones.
    const end = localTime(session.store, session.account.id, property).plus({ days: wish.upcoming_days });
    const lastDay = end.toFormat('yyyy-MM-dd');
    // Dates in the form yyyy-MM-dd sort as text in calendar order, so a plain comparison works. On
    // 20 January with 30 days the last day is 19 February, and a task due that day is included.
    // There is no lower bound, so overdue tasks stay in the list.
    const due = session.at(property, upkeep).filter(({ next_due_date }) => next_due_date <= lastDay);
    return sendList(c, session, due, {
      // Takes the due date off before showUpkeep and then gives it out under two names,
      // next_due_date and due_date, with the same value.
      view: ({ next_due_date, ...task }): MaintenanceInstance => ({
        ...showUpkeep(task, session),
        next_due_date,
        due_date: next_due_date,
      }),
      order: (a, b) => a.next_due_date.localeCompare(b.next_due_date),
    });
  });

  app.get(maintenances, (c) => {
    const session = signedIn(c);
    const property = find(session, addresses, query(c, z.object({ address_id: id })).address_id).id;
    return sendList(c, session, session.at(property, pastUpkeep), {
      // A skipped task has a maintained_at too, but it must not count as the last maintenance, so
      // it yields null.
      view: (past): MaintenanceInstance => ({
        ...showUpkeep(past, session),
        last_maintenance_at: past.status === 'completed' ? past.maintained_at : null,
      }),
      // Newest first, the reverse of the to-do list, because b is compared with a.
      order: (a, b) => b.maintained_at.localeCompare(a.maintained_at),
    });
  });

  app.post(maintenances, async (c) => {
    const session = signedIn(c);
    const { store, account } = session;
    const { room_object_id, maintenance_id, ...outcome } = await body(c, report);
    // Searches only the upkeep of this one item, so a maintenance_id that belongs to another item
    // ends in the 422 answer.
    const task =
      ofItem(store, account.id, find(session, items, room_object_id), upkeep).find(
        (task) => task.maintenance_id === maintenance_id,
      ) ?? fail(422, 'This item has no such maintenance.');
    return c.json(showUpkeep(recordUpkeep(store, account.id, task, outcome), session));
  });
}

/**
 * Without an includes parameter the list is empty, so shownItems gets [] and not undefined.
 */
const shown = (c: Call) => shownItems(query(c, z.object({ includes: listOf(text).default([]) })).includes);

/** The server's address may change, so the addresses of its own files are stored without it. */
const withOwnPhoto = (c: Call, input: z.output<typeof itemFields>) => ({
  ...input,
  photo_url: input.photo_url && input.photo_url.replace(new URL(c.req.url).origin, ''),
});

/**
 * Adds every entry to every property and returns the shown items grouped by property: 2 properties
 * and 3 entries give 6 items, the first 3 for the first property. Properties and entries are
 * checked before the first write.
 */
function addItems(c: Call, session: Session, wish: z.output<typeof manyItems>): RoomObject[] {
  // The Set drops repeated ids, so [4, 4] adds the items once. An id the session cannot find stops
  // the request here.
  const places = [...new Set(wish.address_ids)].map((property) => find(session, addresses, property).id);
  // category_id is split off because readItem takes it as a separate argument, and is put back so
  // that addItem receives it.
  const entries = wish.room_objects.map(({ category_id, ...input }) => ({
    ...readItem(session, { category_id }, withOwnPhoto(c, input)),
    category_id,
  }));
  // All the items are stored together, so an error at the fifth of six leaves none of them.
  const added = session.store.transaction(() =>
    places.flatMap((address_id) =>
      entries.map((item) => addItem(c.var, session.account.id, { ...item, address_id })),
    ),
  );
  return added.map((item) => showItem(item, session));
}
