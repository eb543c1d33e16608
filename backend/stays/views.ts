import type { Address as ShownAddress, AutomaticBookingSetting } from '../../src/models/address.ts';
import type { GuestReservationSource } from '../../src/integrations/shared/reservation-source.ts';
import type { GuestReservationSyncRun } from '../../src/integrations/sync-run.ts';
import { addresses } from '../records/address.ts';
import { autoSchedules, showAutoSchedule } from '../records/auto-schedule.ts';
import { sourceType } from '../records/source-type.ts';
import { propertiesOf, sources, syncRuns, type Source, type SyncRun } from '../records/source.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

/** Group managers see a source if it reports stays at one of their properties. */
export const seesSource = (session: Session, source: Source): boolean =>
  session.user.role !== 'member' || propertiesOf(source).some((id) => session.properties.has(id));

/** Group managers only see a sync run if all of its properties are theirs, because the run names them all. */
export const seesRun = (session: Session, { address_ids }: SyncRun): boolean =>
  session.user.role !== 'member' ||
  (address_ids.length > 0 && address_ids.every((id) => session.properties.has(id)));

export const runsOf = (session: Session): Stored<SyncRun>[] =>
  session.list(syncRuns).filter((run) => seesRun(session, run));

function settingAt(session: Session, property: number): AutomaticBookingSetting | null {
  const [setting] = session.at(property, autoSchedules);
  return setting ? showAutoSchedule(setting) : null;
}

/** What a property shows about its source and its auto-schedule. */
export function syncFactsOf(session: Session, property: number) {
  const feeding = session.list(sources).filter((source) => propertiesOf(source).includes(property));
  const source =
    feeding.findLast(({ state }) => state === 'active') ??
    feeding.findLast(({ state }) => state === 'paused') ??
    feeding.at(-1);
  return {
    integration: source ? { name: source.name, state: source.state } : null,
    address_automatic_booking_setting: settingAt(session, property),
  } satisfies Partial<ShownAddress>;
}

export function showSource(
  source: Stored<Source>,
  session: Session,
): Omit<GuestReservationSource, 'addresses'> {
  const { id, state, guest_reservation_fetch_status, last_sync_at, address_id = null, url = null } = source;
  return {
    id,
    state,
    guest_reservation_fetch_status,
    last_sync_at,
    address_id,
    url,
    guest_reservation_source_type: sourceType(source.name, source.format),
    address_automatic_booking_setting: address_id ? settingAt(session, address_id) : null,
  };
}

export const propertiesFedBy = (source: Source, session: Session): ShownAddress[] =>
  propertiesOf(source)
    .flatMap((id) => session.get(addresses, id) ?? [])
    .map((property) => ({ ...property, ...syncFactsOf(session, property.id) }));

export function showRun({
  id,
  status,
  created_at,
  data,
  failure_info,
  name,
  format,
}: Stored<SyncRun>): GuestReservationSyncRun {
  const { logo_url } = sourceType(name, format);
  return { id, status, created_at, guest_reservation_source_type: { name, logo_url }, data, failure_info };
}
