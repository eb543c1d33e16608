/*
 * Exports active stays and imports an edited sheet in their place. An import pairs rows with
 * stays, removes the replaceable stays that have no row, then adds or changes the rest. Stays of
 * other sources may be in the file, but only unchanged. Dates are checked once everything is
 * written, and the affected properties are then scheduled.
 */
import { z } from 'zod';
import { fail, type BackEnd } from '../http.ts';
import { reservations, type Reservation } from '../records/reservation.ts';
import { sourceTypes } from '../records/source-type.ts';
import type { Session } from '../session.ts';
import { autoSchedule } from '../stays/auto-schedule.ts';
import { faultOf, stayFields } from '../stays/stay-input.ts';
import { addStay, changeStay, removeStay } from '../stays/stays.ts';
import { merge, type Stored } from '../store.ts';
import { propertyCells, propertyOf } from './property-cells.ts';
import { cellsOf, pairRows, readChange, readSheet, refuse, writeSheet, type Row } from './sheet.ts';

/**
 * Cells are text, so "3" becomes 3 before the check. An emptied cell arrives as null and stays
 * null, where `Number` alone would make it 0.
 */
const count = z.preprocess((cell) => cell && Number(cell), stayFields.shape.total_guests).optional();
const fields = stayFields.omit({ address_id: true, custom_fields: true }).extend({
  total_guests: count,
  total_adults: count,
  total_children: count,
  total_infants: count,
  total_pets: count,
});
const columns = ['id', 'property_id', 'property', 'source', ...fields.keyof().options] as const;
/** The columns that every sheet needs. A sheet that was exported earlier lacks those of newer fields. */
const required = ['id', 'property_id', 'check_in_date', 'check_out_date'] as const;

/** Cancelled stays are history: no file shows or replaces them. */
const activeStays = (session: Session) =>
  session.list(reservations).filter(({ status }) => status === 'active');

function stayCells(session: Session) {
  const property = propertyCells(session);
  return (stay: Stored<Reservation>) =>
    cellsOf(columns, { ...stay, ...property(stay.address_id), source: stay.source_type_name });
}

export const exportReservations = (session: Session): string[] =>
  writeSheet(columns, activeStays(session).map(stayCells(session)));

export interface ReservationOptions {
  guest_reservation_source_type_id?: number | '' | null | undefined;
  replace_reservation_from_all_sources: boolean;
}

/** Replaces the stays that came in the chosen format, or all. A stay in the file keeps its jobs. */
export function importReservations(
  backEnd: BackEnd,
  session: Session,
  text: string,
  options: ReservationOptions,
): void {
  const account = session.account.id;
  const source_type_name = formatOf(options);
  // Without the option, a stay that has a `source_id` is never replaced, even if its source has
  // the chosen name.
  const isReplaced = (stay: Reservation) =>
    options.replace_reservation_from_all_sources ||
    (!stay.source_id && stay.source_type_name === source_type_name);
  const rows = readSheet(required, text, columns);
  const [before, toCells] = [activeStays(session), stayCells(session)];
  // A row without an id can still find its stay by property and dates. These compare as text, so
  // they must be written as in the export.
  const pairs = pairRows(rows, before, toCells, [
    ['id', 'property_id'],
    ['check_in_date', 'check_out_date', 'property_id'],
  ]);

  const kept = new Set(pairs.values());
  const unpaired = before.filter((stay) => !kept.has(stay));
  const gone = unpaired.filter(isReplaced);
  // If stay 8 of another source is at property 3 and an unpaired row gives id 8 with property 4,
  // this map finds the stay and the row is refused.
  const standing = new Map(unpaired.filter((stay) => !isReplaced(stay)).map((stay) => [stay.id, stay]));
  for (const stay of gone) removeStay(backEnd, account, stay);

  const written = new Map<Row<string>, Stored<Reservation>>();
  for (const row of rows) {
    const [stay, address_id] = [pairs.get(row), propertyOf(session, row)];
    if (!stay) {
      // Refuses to move another source's stay: it would be added again at the other property.
      const moved = standing.get(Number(row.cells.id));
      if (moved) refuseForeign(row, moved);
      const given = readChange(row, undefined, fields);
      written.set(row, addStay(backEnd, account, { ...given, address_id, source_type_name }));
      continue;
    }
    const change = readChange(row, toCells(stay), fields.partial());
    // Must come before the check of the source: an export lists the stays of all sources, and
    // their unchanged rows have to pass.
    if (!Object.keys(change).length) continue;
    if (!isReplaced(stay)) refuseForeign(row, stay);
    changeStay(backEnd, account, stay, change);
    written.set(row, merge<Stored<Reservation>>(stay, change));
  }

  // Checks the dates last: two stays may have swapped them.
  const after = Map.groupBy(session.store.list(reservations, account), ({ address_id }) => address_id);
  for (const [row, stay] of written) {
    const fault = faultOf(stay, after.get(stay.address_id) ?? []);
    if (fault) refuse(row, fault);
  }
  // `gone` is needed for properties that only lost stays. Properties with nothing but unchanged
  // rows are left out.
  autoSchedule(backEnd, account, new Set([...gone, ...written.values()].map(({ address_id }) => address_id)));
}

function refuseForeign(row: Row<string>, { source_type_name }: Reservation): never {
  refuse(row, `This reservation comes from ${source_type_name}.`);
}

/**
 * Gives the source name that added stays get. Without a choice, this works only if all sources are
 * replaced. A chosen type must be a CSV format even then.
 */
function formatOf(options: ReservationOptions): string {
  const { guest_reservation_source_type_id: chosen, replace_reservation_from_all_sources } = options;
  if (!chosen && replace_reservation_from_all_sources) return 'Add Manually';
  const type = sourceTypes.find(({ id, format }) => id === chosen && format === 'csv');
  return type?.name ?? fail(422, 'Please select a CSV format.');
}
