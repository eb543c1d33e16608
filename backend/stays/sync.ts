import { DateTime } from 'luxon';
import type { SyncData } from '../../src/integrations/sync-run.ts';
import { now } from '../clock.ts';
import type { BackEnd } from '../http.ts';
import { todayAt } from '../jobs/times.ts';
import { addresses, propertyName, type Address } from '../records/address.ts';
import { saveAutoSchedule } from '../records/auto-schedule.ts';
import { notify } from '../records/notification.ts';
import {
  arrivalOf,
  hasSameDates,
  hasSameTexts,
  reservations,
  type Reservation,
} from '../records/reservation.ts';
import { propertiesOf, sources, syncRuns, type Source, type SyncRun } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { autoSchedule } from './auto-schedule.ts';
import { AccessLost, fetchUnits, type Incoming, type Unit } from './fetching.ts';
import { mappedFields, rulesOf } from './mappings.ts';
import { UnreadableFeed } from './read-feed.ts';
import { addStay, changeStay, forgetSkipped, tellOfCancellation } from './stays.ts';
import { dayOf, localMinute } from './turnovers.ts';

type Stay = Stored<Reservation>;
type Outcome = 'added' | 'changed' | 'unchanged' | 'ended' | 'left_to_other_source';

/** In a daily sync, a source suddenly reports no stays. This is only believed if it happens again the next day. */
class SuddenlyEmpty extends UnreadableFeed {}

const daysUntilTold = 3;

/** Reads every source once a day, provided that it has worked before. */
export const sourcesAreRead = timedChange({
  kind: sources,
  due: (_backEnd, _account, { state, last_sync_at, last_read_at }) =>
    last_sync_at && last_read_at && state !== 'inactive' ? Date.parse(last_read_at) + 86_400_000 : undefined,
  run(backEnd, account, source) {
    sync(backEnd, account, source, { isWatched: false });
  },
  isForNow: true,
});

/** Updates the stays of a source and their jobs, and writes a run. A sync that fails changes no stay. */
export function sync(
  backEnd: BackEnd,
  account: number,
  source: Stored<Source>,
  { isWatched } = { isWatched: true },
): Stored<SyncRun> {
  const { store } = backEnd;
  return store.transaction(() => {
    let units: Unit[];
    try {
      units = fetchUnits(store, account, source);
      const isEmpty = units.every(({ stays }) => !stays.length);
      if (!isWatched && isEmpty && !source.was_empty && hasComingStays(store, account, source))
        throw new SuddenlyEmpty(
          'No reservations were reported today, although some are still to come. If there are none tomorrow either, these reservations and their auto-scheduled jobs will be cancelled.',
        );
    } catch (error) {
      if (!(error instanceof AccessLost || error instanceof UnreadableFeed)) throw error;
      // If somebody can correct it now, pauses a source that refuses access or has never worked. Others may work again.
      const needsDetails = isWatched && (error instanceof AccessLost || !source.last_sync_at);
      const failed_days = isWatched ? source.failed_days : (source.failed_days ?? 0) + 1;
      store.update(sources, account, source.id, {
        guest_reservation_fetch_status: 'failure',
        state: needsDetails ? 'paused' : source.state,
        last_read_at: now(),
        failed_days,
        was_empty: error instanceof SuddenlyEmpty,
      });
      if (!isWatched && failed_days === daysUntilTold) {
        const home = source.address_id && propertyName(store.get(addresses, account, source.address_id));
        notify(backEnd, account, {
          address_id: source.address_id ?? null,
          template_key: 'guest-reservation-source-addresses-sync-failed',
          title: `We could not read your ${source.name} reservations${home ? ` at ${home}` : ''} for ${daysUntilTold} days. Please check the connection.`,
          page_data: { name: 'guest_reservation_source_page', data: {} },
        });
      }
      const results = propertiesOf(source)
        .flatMap((id) => store.get(addresses, account, id) ?? [])
        .map((property) => ({ property, lines: [] }));
      return writeRun(store, account, source, results, { message: error.message });
    }

    const results = units.map((unit) => ({ ...unit, lines: saveStays(backEnd, account, source, unit) }));
    const address_ids = units.map(({ property }) => property.id);
    // Every property with a source has an auto-schedule setting, even if it is switched off.
    for (const address_id of address_ids) saveAutoSchedule(store, account, { address_id });
    autoSchedule(backEnd, account, address_ids);
    store.update(sources, account, source.id, {
      state: 'active',
      guest_reservation_fetch_status: 'success',
      last_sync_at: now(),
      last_read_at: now(),
      failed_days: 0,
      was_empty: false,
    });
    return writeRun(store, account, source, results, null);
  });
}

const hasComingStays = (store: Store, account: number, { id }: Stored<Source>): boolean =>
  store
    .list(reservations, account)
    .some((stay) => stay.source_id === id && stay.status === 'active' && stay.check_out_date > now());

interface Line {
  outcome: Outcome;
  reservation_id: number;
  source_data: Record<string, unknown> | null;
}

function saveStays(
  backEnd: BackEnd,
  account: number,
  source: Stored<Source>,
  { property, stays }: Unit,
): Line[] {
  const { store } = backEnd;
  const known = store.where(reservations, account, 'address_id', property.id);
  const byId = new Map(known.map((stay) => [stay.external_id, stay]));
  // The later of two entries with the same id counts.
  const told = new Map(stays.map((stay) => [stay.external_id, stay]));
  const missing = new Set(
    known.filter(
      (stay) =>
        stay.source_id === source.id &&
        stay.status === 'active' &&
        (told.get(stay.external_id ?? '')?.isCancelled ?? true),
    ),
  );
  const rules = rulesOf(store, account, source);
  const today = todayAt(property);
  const lastRead = DateTime.fromISO(source.last_sync_at ?? now()).setZone(property.timezone);

  const take = ({ external_id, fields: dates, record }: Incoming): Line => {
    const former = [...missing].filter((entry) => entry.check_out_date === dates.check_out_date);
    // Whether the event may be the rest of a known stay. Once a guest has arrived, some sites only report the days from
    // today on, and some of these sites take today's date in UTC.
    const hasCome = (entry: Stay) =>
      source.format === 'icalendar' &&
      entry.status === 'active' &&
      hasArrived(entry, property, source) &&
      [today, dayOf(now())].includes(dates.check_in_date);
    // Whether the event is the rest of a known stay, not a new guest's. If the site also reports past days, an arrival
    // today is a new guest.
    const isThere = (entry: Stay) =>
      hasCome(entry) && String(entry.source_data?.check_in_date) >= dayOf(localMinute(lastRead));
    // Whether the event has a new id: some sites change their ids now and then.
    const isRenamed = (entry: Stay) =>
      source.format === 'icalendar' &&
      !told.has(entry.external_id ?? '') &&
      (hasSameDates(entry, dates) || isThere(entry)) &&
      hasSameTexts(entry, { source_data: record });
    const stay = byId.get(external_id) ?? former.find(isRenamed);
    // A new source may leave out past days, too. Then another entry tells when the guest arrived.
    const isToldBefore = (entry: Stay) =>
      !source.last_sync_at && hasCome(entry) && entry.check_out_date === dates.check_out_date;
    const same = stay ? isThere(stay) && stay : known.find(isToldBefore);
    const fields = same ? { ...dates, check_in_date: same.check_in_date } : dates;
    const values = {
      ...fields,
      ...mappedFields(rules, record, stay),
      external_id,
      source_id: source.id,
      source_type_name: source.name,
      source_data: record,
      status: 'active' as const,
    };
    const line = (outcome: Outcome, { id }: Stay) => ({ outcome, reservation_id: id, source_data: record });
    if (!stay) {
      // The first stays of a new source aren't changes: other sources know them.
      const added = {
        ...values,
        address_id: property.id,
        dates_changed_at: source.last_sync_at ? now() : '',
      };
      if (former.length) forgetSkipped(store, account, added);
      return line('added', addStay(backEnd, account, added));
    }
    if (isOfNewerSource(store, account, stay, source)) return line('left_to_other_source', stay);
    missing.delete(stay);
    // If the host has entered the same stay, their entry moves along. They can't move it by hand, because the site's
    // entry is in the way.
    const { check_in_date, check_out_date } = fields;
    const entered = known.filter((entry) => !entry.source_id && hasSameDates(entry, stay));
    for (const entry of stay.status === 'active' ? entered : []) {
      changeStay(backEnd, account, entry, { check_in_date, check_out_date });
    }
    return line(changeStay(backEnd, account, stay, values) ? 'changed' : 'unchanged', stay);
  };
  // The deleted stays of all connected sources, because another source may report the same stay.
  const deleted = new Set(
    store
      .list(sources, account)
      .flatMap(({ state, deleted_stays = [] }) => (state === 'inactive' ? [] : deleted_stays))
      .filter(({ address_id }) => address_id === property.id)
      .map(({ external_id }) => external_id),
  );
  const lines = [...told.values()]
    .filter(({ isCancelled, external_id }) => !isCancelled && !deleted.has(external_id))
    .map(take);

  for (const stay of missing) {
    const status = statusWhenGone(stay, property, source);
    if (!changeStay(backEnd, account, stay, { status })) continue;
    if (status === 'inactive') tellOfCancellation(backEnd, account, stay);
    lines.push({ outcome: 'ended', reservation_id: stay.id, source_data: stay.source_data });
  }
  return lines;
}

/** Whether a newer source also reports the stay. Then the stay is stored once, with that source. */
const isOfNewerSource = (
  store: Store,
  account: number,
  { source_id }: Stay,
  source: Stored<Source>,
): boolean =>
  !!source_id && source_id > source.id && store.get(sources, account, source_id)?.state === 'active';

/**
 * Whether the guest has arrived. Calendars may count in UTC, where the day of arrival can end before the guest comes.
 */
const hasArrived = (stay: Stay, { timezone }: Address, { format }: Source): boolean =>
  arrivalOf(stay) <= localMinute(DateTime.now().setZone(timezone)) ||
  (format === 'icalendar' && stay.check_in_date < dayOf(now()));

/**
 * The status of a stay that its source no longer reports. Feeds drop past stays, some on the day of check-out. If the
 * guest has arrived, the property still needs cleaning.
 */
export function statusWhenGone(stay: Stay, property: Address, source: Source): Reservation['status'] {
  if (!hasArrived(stay, property, source)) return 'inactive';
  return stay.check_out_date > todayAt(property) ? 'inactivated_after_check_in' : stay.status;
}

function writeRun(
  store: Store,
  account: number,
  { id, name, format }: Stored<Source>,
  results: { property: Stored<Address>; lines: Line[] }[],
  failure_info: SyncRun['failure_info'],
): Stored<SyncRun> {
  const all = results.flatMap(({ lines }) => lines);
  const count = (wanted: Outcome) => all.filter(({ outcome }) => outcome === wanted).length;
  const units = results.map(({ property: { id, address_name, address1, address2 }, lines }) => ({
    adapted_address: { id, address_name, address1, address2 },
    reservations: lines,
  }));
  const totals = { added: count('added'), changed: count('changed'), ended: count('ended') };
  const run: SyncRun = {
    source_id: id,
    name,
    format,
    address_ids: results.map(({ property }) => property.id),
    status: failure_info ? 'failure' : 'success',
    created_at: now(),
    data: { sync_results: { ...totals, units } } satisfies SyncData,
    failure_info,
  };
  // If a sync was waiting, this run completes it.
  const waiting = store
    .list(syncRuns, account)
    .find((run) => run.source_id === id && run.status === 'running');
  return (
    (waiting && store.update(syncRuns, account, waiting.id, run)) ?? store.create(syncRuns, account, run)
  );
}
