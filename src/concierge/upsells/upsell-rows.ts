import { formatKey } from '~/core/format/format-key';
import { translate } from '~/core/translation/translation-service';
import { NO_COLOR } from '~/core/util/hex-color';
import type { ConciergeItem } from '~/models/concierge-item';
import { sortRows, type TableSort } from '~/ui-kit/layout/table/table-sort';
import { readUpsell } from './upsell-request';

export const COLUMNS = ['Property', 'Reservation', 'Request', 'last-column'];

export interface UpsellRow {
  id: number;
  Property: { value: string; color: string; addressId?: number };
  /** `start` is the check-in as a text to sort by. */
  Reservation: { value: string; reservationId?: number; start?: string };
  Request: { value: string };
}

/** Names for the ids that an upsell holds. */
export interface UpsellNames {
  property(id: number): string;
  color(id: number | undefined): string | null | undefined;
  reservation(id: number): string;
  checkIn?(id: number): string;
}

const REQUEST_TEXTS = new Map([
  ['early_checkin', 'Early Check-in'],
  ['late_checkout', 'Late Check-out'],
  ['cleaning', 'Cleaning'],
  ['maintenance', 'Maintenance'],
  ['concierge', 'Concierge Service'],
  ['upsell', 'Upsell'],
  ['midstay_cleaning', 'Midstay Cleaning'],
]);

export function humanizeRequestType(key: string): string {
  const known = REQUEST_TEXTS.get(key);
  return known ? translate(known) : formatKey(key);
}

export function buildRow(item: Pick<ConciergeItem, 'id' | 'metadata'>, names: UpsellNames): UpsellRow {
  const { property, reservation, requestType } = readUpsell(item);
  const missing = translate('N/A');
  return {
    id: item.id,
    Property: {
      value: property === undefined ? missing : names.property(property),
      color: names.color(property) || NO_COLOR,
      addressId: property,
    },
    Reservation: {
      value: reservation === undefined ? missing : names.reservation(reservation),
      reservationId: reservation,
      start: reservation === undefined ? '' : names.checkIn?.(reservation),
    },
    Request: { value: requestType ? humanizeRequestType(requestType) : missing },
  };
}

/** Sorts reservations by their check-ins, and all other columns by their texts. */
export function sortUpsells(rows: readonly UpsellRow[], sort: TableSort): UpsellRow[] {
  return sort.active === 'Reservation'
    ? sortRows(rows, sort, ({ Reservation }) => Reservation.start)
    : sortRows(rows, sort);
}

/** The rows whose texts or ids contain the term, the best first. */
export function searchRows(rows: readonly UpsellRow[], search: string): readonly UpsellRow[] {
  const term = search.trim().toLowerCase();
  if (!term) return rows;
  const hasId = ({ Property, Reservation }: UpsellRow) =>
    [Property.addressId, Reservation.reservationId].some((id) => String(id ?? '').includes(term));
  return rows
    .map((row) => ({ row, score: getSearchRelevanceScore(row, term) }))
    .filter(({ row, score }) => score > 0 || hasId(row))
    .sort((a, b) => b.score - a.score)
    .map(({ row }) => row);
}

function getSearchRelevanceScore({ Property, Reservation, Request }: UpsellRow, term: string): number {
  return [Property, Reservation, Request].reduce((sum, { value }) => {
    const text = value.toLowerCase();
    if (text === term) return sum + 100;
    if (text.startsWith(term)) return sum + 50;
    return text.includes(term) ? sum + 25 : sum;
  }, 0);
}
