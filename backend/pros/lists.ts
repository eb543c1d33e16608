import { fail, type BackEnd } from '../http.ts';
import { addresses, propertyName } from '../records/address.ts';
import { notify } from '../records/notification.ts';
import {
  isInUse,
  isSlot,
  proPriorities,
  type Collection,
  type ListName,
  type ProPriority,
} from '../records/pro-priority.ts';
import { proRequests, type ProRequest } from '../records/pro-request.ts';
import {
  findPro,
  isBlocked,
  joinedPros,
  proBlocks,
  prosOfAccount,
  refuseBlocked,
  type Pro,
} from '../records/pro.ts';
import { offerService } from '../records/team-service.ts';
import type { Store, Stored } from '../store.ts';

type Place = Stored<ProPriority>;
export type PriorityList = Record<Collection, Place[]>;

const placesOn = (store: Store, account: number, { address_id, service_type_id }: ListName): Place[] =>
  store
    .where(proPriorities, account, 'address_id', address_id)
    .filter((place) => place.service_type_id === service_type_id);

/** The list in its order. A list that doesn't exist yet begins with nothing but the slot for new pros. */
export function openList(store: Store, account: number, name: ListName): PriorityList {
  const places = placesOn(store, account, name).sort((a, b) => a.position - b.position);
  if (!places.some(isSlot)) {
    // The platform finds new pros only in the US.
    const isOn = store.get(addresses, account, name.address_id)?.country_code === 'US';
    const start = isOn ? ({ collection: 'favorited', priority: 1 } as const) : outOfUse;
    places.push(addPlace(store, account, name, { homekeeper_id: null, position: 0, ...start }));
  }
  const { favorited = [], approved = [], blocked = [] } = Object.groupBy(places, (place) => place.collection);
  return { favorited: favorited.sort((a, b) => (a.priority ?? 0) - (b.priority ?? 0)), approved, blocked };
}

export const outOfUse = { collection: 'blocked', priority: null } as const;
export const unranked = { collection: 'approved', priority: null } as const;

const addPlace = (
  store: Store,
  account: number,
  { address_id, service_type_id }: ListName,
  place: Pick<ProPriority, 'homekeeper_id' | 'collection' | 'priority' | 'position'>,
): Place =>
  store.create(proPriorities, account, {
    address_id,
    service_type_id,
    ignore_homekeeper_availability: false,
    ...place,
  });

const placesOf = (list: PriorityList): Place[] => Object.values(list).flat();

const nextPosition = (list: PriorityList): number =>
  Math.max(...placesOf(list).map((place) => place.position)) + 1;

/**
 * Adds a pro after the others, but before a slot for new pros that comes last. A pro who is on the list already stays
 * in place.
 */
export function addToList(store: Store, account: number, name: ListName, pro: Stored<Pro>): void {
  store.transaction(() => {
    refuseBlocked(store, account, pro);
    const list = openList(store, account, name);
    const existing = placesOf(list).find((place) => place.homekeeper_id === pro.id);
    if (existing && isInUse(existing)) return;

    const [last, beforeLast] = list.favorited.toReversed();
    const top = last?.priority ?? 0;
    const slotGivesWay = last && isSlot(last) && beforeLast?.priority !== last.priority;
    if (slotGivesWay) store.update(proPriorities, account, last.id, { priority: top + 1 });
    const place = {
      collection: 'favorited',
      priority: slotGivesWay ? top : top + 1,
      position: nextPosition(list),
    } as const;
    if (existing) store.update(proPriorities, account, existing.id, place);
    else addPlace(store, account, name, { homekeeper_id: pro.id, ...place });
    if (pro.is_private) offerService(store, account, name, pro);
  });
}

/** Makes a pro of the platform one of the account's pros, with the same id, and adds them to this list. */
export function welcomePro(store: Store, account: number, name: ListName, pro: Stored<Pro>): void {
  store.transaction(() => {
    if (!prosOfAccount(store, account).some(({ id }) => id === pro.id)) {
      store.create(joinedPros, account, { homekeeper_id: pro.id });
    }
    const list = openList(store, account, name);
    if (placesOf(list).some((place) => place.homekeeper_id === pro.id)) return;
    const start = isBlocked(store, account, pro.id) ? outOfUse : unranked;
    addPlace(store, account, name, { homekeeper_id: pro.id, position: nextPosition(list), ...start });
    if (pro.is_private) offerService(store, account, name, pro);
  });
}

export function removeFromList(store: Store, account: number, name: ListName, pro: { id: number }): void {
  const place = placesOn(store, account, name).find(({ homekeeper_id }) => homekeeper_id === pro.id);
  if (place) store.remove(proPriorities, account, place.id);
}

export interface SentEntry {
  id: number;
  priority?: number | null | undefined;
  ignore_homekeeper_availability?: boolean | undefined;
}

/** Saves a list as it was sent. Pros who were added since the sender read it keep their places. */
export function saveList(
  store: Store,
  account: number,
  name: ListName,
  sent: Record<Collection, SentEntry[]>,
): void {
  store.transaction(() => {
    const known = placesOf(openList(store, account, name));
    const blocked = new Set(store.list(proBlocks, account).map((block) => block.homekeeper_id));
    let position = 0;
    // If an entry was sent in several collections, the last one in this order wins.
    for (const collection of ['approved', 'favorited', 'blocked'] as const) {
      for (const { id, priority = null, ignore_homekeeper_availability } of sent[collection]) {
        const { homekeeper_id } =
          known.find((place) => place.id === id) ?? fail(422, 'This pro is not on this list any more.');
        if (collection === 'favorited' && !priority)
          fail(422, 'A pro on the priority list needs a priority.');
        if (collection !== 'blocked' && homekeeper_id !== null && blocked.has(homekeeper_id)) {
          fail(422, 'A blocked pro cannot be on this list. Please unblock them first.');
        }
        store.update(proPriorities, account, id, {
          collection,
          priority,
          position: position++,
          ignore_homekeeper_availability: homekeeper_id === null ? false : ignore_homekeeper_availability,
        });
      }
    }
  });
}

/** Turns finding new pros on or off. A slot that is on already keeps its place. */
export function switchSlot(store: Store, account: number, name: ListName, isOn: boolean): void {
  const list = openList(store, account, name);
  const slot = placesOf(list).find(isSlot);
  if (!slot || isInUse(slot) === isOn) return;
  const position = nextPosition(list);
  store.update(proPriorities, account, slot.id, { ...(isOn ? unranked : outOfUse), position });
}

/** Ends a pro request, and tells the account, so that nobody waits for an answer. */
export function endRequest(
  backEnd: BackEnd,
  account: number,
  { id, address_id, homekeeper_id }: Stored<ProRequest>,
  reason: string,
): void {
  const { store } = backEnd;
  store.update(proRequests, account, id, { status: 'cancelled' });
  const name = findPro(store, account, homekeeper_id)?.name ?? 'a pro';
  const property = propertyName(store.get(addresses, account, address_id)) || 'your property';
  notify(backEnd, account, {
    address_id,
    template_key: 'customer-to-homekeeper-availability-request-rejected',
    title: `Your request to ${name} for ${property} has ended, ${reason}.`,
    page_data: { name: 'address_page', data: { address_id } },
  });
}

/** Puts a pro into the same place on all the account's lists. */
export function moveEverywhere(store: Store, account: number, pro: number, to: Partial<ProPriority>): void {
  for (const { id, homekeeper_id } of store.list(proPriorities, account)) {
    if (homekeeper_id === pro) store.update(proPriorities, account, id, to);
  }
}
