import { fail, type BackEnd } from '../http.ts';
import { feedName, fetchFeed } from '../outside/calendar-feeds.ts';
import { connectToPartner } from '../outside/partner-system.ts';
import { addresses } from '../records/address.ts';
import { saveAutoSchedule } from '../records/auto-schedule.ts';
import { reservations } from '../records/reservation.ts';
import { mappings, propertiesOf, sources, type Source } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';
import { autoSchedule } from './auto-schedule.ts';
import { changeStay } from './stays.ts';
import { statusWhenGone, sync } from './sync.ts';

type Wanted = Omit<Source, 'state' | 'guest_reservation_fetch_status' | 'last_sync_at'>;

export function addFeed(
  backEnd: BackEnd,
  account: number,
  feed: { name: string; address_id: number; url: string },
): Stored<Source> {
  const { store } = backEnd;
  if (fetchFeed(store, feed.url) === undefined) {
    fail(422, 'The local back end calls no other host. Please use one of the feeds listed at /local/feeds.');
  }
  return store.transaction(() => {
    const source = createSource(store, account, { ...feed, format: 'icalendar' });
    refuseTwin(store, account, source, 'This calendar is already connected.');
    saveAutoSchedule(store, account, { address_id: feed.address_id });
    return synced(backEnd, account, source);
  });
}

export function addRentalSystem(
  backEnd: BackEnd,
  account: number,
  name: string,
  data: unknown,
): Stored<Source> {
  const { store } = backEnd;
  return store.transaction(() => {
    const connection_id = connectToPartner(store, account, name, data);
    const source = createSource(store, account, { name, format: 'api', connection_id });
    refuseTwin(store, account, source, `This ${name} account is already connected.`);
    return synced(backEnd, account, source);
  });
}

/**
 * Adds a source. If one of the same type and property is paused, the new source replaces it, with its stays, listings
 * and mappings.
 */
export function createSource(store: Store, account: number, wanted: Wanted): Stored<Source> {
  return store.transaction(() => {
    const earlier = store
      .list(sources, account)
      .filter(({ name, format }) => name === wanted.name && format === wanted.format)
      .filter(({ address_id }) => address_id === wanted.address_id);
    const paused = earlier.filter(({ state }) => state === 'paused');
    const former = paused.find((source) => isSame(source, wanted)) ?? paused[0];
    const listings =
      former?.listings ??
      homesOf(
        store,
        account,
        earlier.findLast((source) => source.listings),
      );
    const source = store.create(sources, account, {
      ...wanted,
      ...(listings && { listings }),
      ...(former?.deleted_stays && { deleted_stays: former.deleted_stays }),
      state: 'active',
      guest_reservation_fetch_status: 'pending',
      last_sync_at: null,
    });
    if (!former) return source;
    const heir = { source_id: source.id };
    store.update(sources, account, former.id, { state: 'inactive' });
    for (const { id } of staysOf(store, account, former)) store.update(reservations, account, id, heir);
    for (const { id, source_id } of store.list(mappings, account)) {
      if (source_id === former.id) store.update(mappings, account, id, heir);
    }
    return source;
  });
}

/** The property of each listing of an ended connection. Deleted properties are left out, so they are added again. */
const homesOf = (store: Store, account: number, ended: Source | undefined): Source['listings'] =>
  ended?.listings &&
  Object.fromEntries(Object.entries(ended.listings).filter(([, id]) => store.get(addresses, account, id)));

/** Ends the source's coming stays and their jobs. After guests who have arrived, the property is still cleaned. */
export function deactivateSource(backEnd: BackEnd, account: number, source: Stored<Source>): void {
  const { store } = backEnd;
  store.transaction(() => {
    store.update(sources, account, source.id, { state: 'inactive' });
    for (const stay of staysOf(store, account, source)) {
      const property = store.get(addresses, account, stay.address_id);
      const isActive = property && stay.status === 'active';
      if (isActive) changeStay(backEnd, account, stay, { status: statusWhenGone(stay, property, source) });
    }
    autoSchedule(backEnd, account, propertiesOf(source));
  });
}

const staysOf = (store: Store, account: number, source: Stored<Source>) =>
  store.list(reservations, account).filter(({ source_id }) => source_id === source.id);

/** Whether both are the same feed or rental system. An account can connect each system only once. */
const isSame = (a: Wanted, b: Wanted): boolean =>
  a.format === b.format && (a.url && b.url ? feedName(a.url) === feedName(b.url) : a.name === b.name);

/** Refuses a source that is already connected. The feed of a deleted property can be connected again. */
function refuseTwin(store: Store, account: number, source: Stored<Source>, message: string): void {
  const hasTwin = store
    .list(sources, account)
    .filter((other) => other.id !== source.id && other.state !== 'inactive' && isSame(other, source))
    .some(({ address_id }) => !address_id || store.get(addresses, account, address_id));
  if (hasTwin) fail(422, message);
}

function synced(backEnd: BackEnd, account: number, source: Stored<Source>): Stored<Source> {
  sync(backEnd, account, source);
  return backEnd.store.get(sources, account, source.id) ?? source;
}
