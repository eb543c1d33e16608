/*
 * Serves the ordered lists of pros that a customer keeps for each pair of property and service
 * type, and the automatic slots in them. A handler checks the session and the input, has
 * `requestedProperty` resolve the property, and names the list by `address_id` and
 * `service_type_id`. The functions from `pros/lists.ts` do the writing with that name. Reads go
 * through `showList` for one list, or through `ranked` for a flat overview of the lists across
 * properties.
 */
import { z } from 'zod';
import type { ProPriorityEntry, ProPriorityList } from '../../src/models/pro-priority-list.ts';
import type { ListedPriority } from '../../src/pros/shared/pro-records.ts';
import { body, fail, given, id, type App, type Call } from '../http.ts';
import { addToList, openList, removeFromList, saveList, switchSlot } from '../pros/lists.ts';
import { categoryId, proIds, requestedPro, requestedProperty } from '../pros/requested.ts';
import { query } from '../query.ts';
import { isInUse, isSlot, proPriorities, type ListName, type ProPriority } from '../records/pro-priority.ts';
import { findPro } from '../records/pro.ts';
import { serviceCategories } from '../records/service.ts';
import { find, sendList } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

/**
 * A priority may be null or missing, but a number has to be whole and not below 0.
 */
const entries = z.array(
  z.object({
    id,
    priority: z.number().int().min(0).nullish(),
    ignore_homekeeper_availability: given(z.boolean()),
  }),
);
const sentList = z.object({
  service_type_id: categoryId,
  favorited: entries,
  approved: entries,
  blocked: entries,
});
const slotSettings = z.array(
  z.object({ address_ids: z.array(id), enabled: z.boolean(), service_type_id: categoryId }),
);

const list = '/api/v1/customer/addresses/:id{[0-9]+}/homekeeper-list';
const priorities = '/api/v1/customer/address-homekeeper-priorities';

export default function (app: App): void {
  app.get(list, (c) => {
    const session = signedIn(c);
    const { service_type_id } = query(c, z.object({ service_type_id: categoryId.default(1) }));
    const address_id = requestedProperty(session, c.req.param('id'));
    return c.json(showList(session, { address_id, service_type_id }));
  });

  app.put(list, async (c) => {
    const session = signedIn(c);
    // Taking off `service_type_id` leaves just the three collections in `sent`, which is what
    // `saveList` gets. The answer is read from the store again after saving.
    const { service_type_id, ...sent } = await body(c, sentList);
    const name = { address_id: requestedProperty(session, c.req.param('id')), service_type_id };
    saveList(session.store, session.account.id, name, sent);
    return c.json(showList(session, name));
  });

  app.post(`${list}/add-homekeepers`, (c) => changePros(c, c.req.param('id'), addToList));
  app.put(`${list}/inactivate-homekeepers`, (c) => changePros(c, c.req.param('id'), removeFromList));

  app.get(priorities, (c) => {
    const session = signedIn(c);
    // The colon keeps the keys apart: property 1 with service type 12 gives "1:12", property 11
    // with service type 2 gives "11:2".
    const lists = Map.groupBy(
      session.list(proPriorities).filter(isInUse),
      (place) => `${place.address_id}:${place.service_type_id}`,
    );
    // A list that holds nothing but slots is dropped whole, while a list with at least one pro
    // keeps its slots too. The sort by property is stable, so the order made by `ranked` survives
    // within each list.
    const places = [...lists.values()]
      .filter((places) => !places.every(isSlot))
      .flatMap(ranked)
      .sort((a, b) => a.address_id - b.address_id);
    return sendList(c, session, places, {
      view: (place): ListedPriority => ({
        id: place.id,
        address_id: place.address_id,
        service_type: serviceCategories.find((category) => category.id === place.service_type_id),
        priority: place.priority,
        object: { first_name: proAt(session, place)?.first_name },
        ignore_homekeeper_availability: place.ignore_homekeeper_availability,
      }),
    });
  });

  app.put(`${priorities}/:id{[0-9]+}`, async (c) => {
    const session = signedIn(c);
    const change = await body(c, z.object({ ignore_homekeeper_availability: z.boolean() }));
    const place = find(session, proPriorities, c.req.param('id'));
    // This check has to come before the update, because a slot must keep its setting.
    if (isSlot(place)) fail(422, 'Only a pro can be assigned automatically.');
    session.store.update(proPriorities, session.account.id, place.id, change);
    return c.json({});
  });

  app.post(`${priorities}/set-dynamic-sa`, async (c) => {
    const session = signedIn(c);
    const { settings } = await body(c, z.object({ settings: slotSettings }));
    // One transaction covers all settings, so a property that is refused midway does not leave the
    // earlier ones switched.
    session.store.transaction(() => {
      for (const { address_ids, enabled, service_type_id } of settings) {
        for (const property of address_ids) {
          const name = { address_id: requestedProperty(session, property), service_type_id };
          switchSlot(session.store, session.account.id, name, enabled);
        }
      }
    });
    return c.json({});
  });
}

/**
 * Adding and removing differ just in the function passed as `change`, so both must keep the
 * signature of `addToList`. The body is awaited before the transaction, whose callback is
 * synchronous.
 */
async function changePros(c: Call, property: string, change: typeof addToList) {
  const session = signedIn(c);
  const input = await body(c, z.object({ service_type_id: categoryId, homekeeper_ids: proIds }));
  const name = { address_id: requestedProperty(session, property), service_type_id: input.service_type_id };
  session.store.transaction(() => {
    for (const pro of input.homekeeper_ids) {
      change(session.store, session.account.id, name, requestedPro(session, pro));
    }
  });
  return c.json({});
}

/** This answer has no collections: approved pros follow the favorited ones, all with the next priority. */
function ranked(places: Stored<ProPriority>[]): Stored<ProPriority>[] {
  // Favorites with priorities 1 and 2 make `top` 2, so approved pros get 3. Without favorites
  // `top` is 0 and they get 1. A favorite without a priority is also put at `top + 1`.
  const rank = (place: ProPriority) => (place.collection === 'favorited' ? place.priority : null);
  const top = Math.max(...places.map((place) => rank(place) ?? 0));
  // Works on copies, so the stored priorities stay as they are. Approved pros tie on priority, and
  // `position` then decides their order.
  return places
    .map((place) => ({ ...place, priority: rank(place) ?? top + 1 }))
    .sort((a, b) => a.priority - b.priority || a.position - b.position);
}

function showList(session: Session, name: ListName): ProPriorityList {
  const { favorited, approved, blocked } = openList(session.store, session.account.id, name);
  const show = (places: Stored<ProPriority>[]) => places.map((place) => showEntry(session, place));
  return { favorited: show(favorited), approved: show(approved), blocked: show(blocked) };
}

/**
 * The client tells the two kinds of entry apart by `object_type`, so each kind must keep its own
 * shape of `object`.
 */
function showEntry(session: Session, place: Stored<ProPriority>): ProPriorityEntry {
  const { id, priority, ignore_homekeeper_availability } = place;
  const entry = { id, priority, ignore_homekeeper_availability };
  const pro = proAt(session, place);
  if (!pro) {
    // A slot has no pro to describe, so it carries the gender preference of the account instead.
    const { gender } = session.account.homekeeper_preferences;
    return { ...entry, object_type: 'dynamic_sa', object: { gender_preference: gender } };
  }
  const { first_name, name, is_private } = pro;
  return { ...entry, object_type: 'homekeeper', object: { id: pro.id, first_name, name, is_private } };
}

/** The pro at this place. Undefined for the slot for new pros. */
const proAt = ({ store, account }: Session, { homekeeper_id }: ProPriority) =>
  homekeeper_id === null ? undefined : findPro(store, account.id, homekeeper_id);
