import { addDays, todayAt } from '../jobs/times.ts';
import { calendarText, feedAddress, publishFeed } from '../outside/calendar-feeds.ts';
import { issueCode } from '../outside/partner-sign-in.ts';
import { connectToPartner } from '../outside/partner-system.ts';
import { lockDevices, lockLocations } from '../records/lock.ts';
import { reservations } from '../records/reservation.ts';
import { sources, syncRuns } from '../records/source.ts';
import { Sample } from '../sample.ts';
import { connectLocks } from '../stays/locks.ts';
import { createSource } from '../stays/sources.ts';
import { sync } from '../stays/sync.ts';
import { sampleAccounts } from './account.ts';
import { sampleOddStays } from './job-situations.ts';
import { hoursAgo } from './place.ts';
import { sampleProperties } from './properties.ts';
import { sampleSchedule } from './schedule.ts';

/** Feeds that people can try to connect. */
export const sampleFeeds = new Sample((context) => {
  const today = todayAt({ timezone: 'America/Los_Angeles' });
  const stays = (name: string, ...days: [from: number, until: number][]) =>
    days.map(([from, until], position) => ({
      uid: `${name}-${position + 1}@example.com`,
      check_in_date: addDays(today, from),
      check_out_date: addDays(today, until),
    }));
  publishFeed(context, 'busy-month', stays('busy', [2, 5], [5, 9], [11, 14], [18, 25], [40, 44]));
  publishFeed(context, 'two-guests', stays('two', [3, 7], [15, 17]));
  publishFeed(context, 'cut-off', calendarText(stays('cut', [3, 7], [15, 17])).slice(0, -60));
});

/**
 * The feeds of the stays in the sample schedule, a feed that no longer exists, and a rental system whose first sync is
 * still running.
 */
export const sampleSources = new Sample((context) => {
  const { store, need } = context;
  const { account_id: account } = need(sampleAccounts).rental;
  const properties = need(sampleProperties).rental;
  need(sampleSchedule);
  need(sampleOddStays);

  const syncAgo = (hours: number, source: Parameters<typeof sync>[2]) => {
    const run = sync(context, account, source);
    store.update(syncRuns, account, run.id, { created_at: hoursAgo(hours) });
  };

  for (const [position, property] of Object.values(properties).entries()) {
    const stays = store
      .where(reservations, account, 'address_id', property.id)
      .filter(({ source_type_name }) => source_type_name === 'iCal');
    if (!stays.length) continue;
    const feed = (property.address_name ?? '').toLowerCase().replaceAll(' ', '-');
    const name = property === properties.zilkerGardenHouse ? 'Airbnb' : 'iCal';
    const url = feedAddress(feed);
    const source = createSource(store, account, { name, format: 'icalendar', address_id: property.id, url });
    const events = stays.flatMap((stay, number) => {
      const uid = `${feed}-${number + 1}@example.com`;
      store.update(reservations, account, stay.id, { source_id: source.id, external_id: uid });
      return stay.status === 'active' ? [{ ...stay, uid }] : [];
    });
    publishFeed(context, feed, events);
    syncAgo(1 + position / 4, source);
  }

  const paused = createSource(store, account, {
    name: 'Vrbo',
    format: 'icalendar',
    address_id: properties.raineyStreetCondo.id,
    url: feedAddress('taken-down'),
  });
  store.update(sources, account, paused.id, { last_sync_at: hoursAgo(72) });
  syncAgo(0.5, paused);

  const rentalSystem = { name: 'Beds24', format: 'api' } as const;
  const connection_id = connectToPartner(store, account, rentalSystem.name, { api_key: 'sample' });
  const pending = createSource(store, account, { ...rentalSystem, connection_id });
  store.create(syncRuns, account, {
    ...rentalSystem,
    source_id: pending.id,
    address_ids: [],
    status: 'running',
    created_at: hoursAgo(0.1),
    data: null,
    failure_info: null,
  });
  return { paused, pending };
});

/** One location is linked, and its first lock is in use. The other location is free. */
export const sampleLocks = new Sample(({ store, need }) => {
  const { account_id: account } = need(sampleAccounts).rental;
  const { sunsetLoft } = need(sampleProperties).rental;
  connectLocks(store, account, issueCode(store, 'RemoteLock'));
  const [location] = store.ids(lockLocations, account);
  const [device] = store.ids(lockDevices, account);
  store.update(lockLocations, account, location ?? 0, { linked_address_id: sunsetLoft.id });
  store.update(lockDevices, account, device ?? 0, { in_use: true });
});
