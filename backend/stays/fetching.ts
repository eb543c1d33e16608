import { fetchFeed } from '../outside/calendar-feeds.ts';
import { fetchPartnerStays, partnerListings, type PartnerStay } from '../outside/partner-system.ts';
import { addProperty } from '../pros/first-lists.ts';
import { addresses, newAddressAt, type Address } from '../records/address.ts';
import { autoScheduleAt } from '../records/auto-schedule.ts';
import type { Reservation } from '../records/reservation.ts';
import { sourceType } from '../records/source-type.ts';
import { sources, type Source } from '../records/source.ts';
import type { Store, Stored } from '../store.ts';
import { readFeed } from './read-feed.ts';

/** A stay as its source reports it. */
export interface Incoming {
  external_id: string;
  isCancelled: boolean;
  fields: Pick<Reservation, 'check_in_date' | 'check_out_date'> & Partial<Reservation>;
  record: Record<string, unknown>;
}

/** All that a source reports about one property. */
export interface Unit {
  property: Stored<Address>;
  stays: Incoming[];
}

/** The other side refuses access to the source. */
export class AccessLost extends Error {}

/**
 * Reads a source. If that fails, this throws before anything has changed. Deleted properties are left out, so that they
 * aren't added again.
 */
export const fetchUnits = (store: Store, account: number, source: Stored<Source>): Unit[] =>
  source.format === 'icalendar' ? fromFeed(store, account, source) : fromPartner(store, account, source);

function fromFeed(store: Store, account: number, { address_id = 0, url = '' }: Source): Unit[] {
  const property = store.get(addresses, account, address_id);
  if (!property) return [];
  const text = fetchFeed(store, url);
  if (text === undefined) throw new AccessLost('There is no feed at this address any more.');
  const usual = autoScheduleAt(store, property.id);
  const stays = readFeed(text, property.timezone).map(({ isCancelled, check_in, check_out, ...event }) => {
    const dates = { check_in_date: check_in.date, check_out_date: check_out.date };
    const hasNight = check_in.date < check_out.date;
    return {
      external_id: event.uid,
      isCancelled,
      fields: {
        ...dates,
        check_in_time: check_in.time ?? (hasNight ? usual.booking_end_time_no_later_than : null),
        check_out_time: check_out.time ?? (hasNight ? usual.booking_start_time_no_earlier_than : null),
      },
      record: {
        ...Object.fromEntries(Object.entries(event).filter(([, value]) => value !== null)),
        ...dates,
      },
    };
  });
  return [{ property, stays }];
}

function fromPartner(store: Store, account: number, source: Stored<Source>): Unit[] {
  const stays = fetchPartnerStays(store, account, source.connection_id ?? 0);
  if (!stays) throw new AccessLost(`${source.name} no longer accepts this connection.`);
  const listings = { ...source.listings };
  const units = partnerListings.flatMap(({ id, address }) => {
    listings[id] ??= propertyFor(store, account, source, address).id;
    const property = store.get(addresses, account, listings[id]);
    return property
      ? [{ property, stays: stays.filter((stay) => stay.listing_id === id).map(ofPartner) }]
      : [];
  });
  store.update(sources, account, source.id, { listings });
  return units;
}

type Listed = (typeof partnerListings)[number]['address'];

const placeOf = ({ address1, address2 }: Pick<Address, 'address1' | 'address2'>): string =>
  [address1, address2 ?? ''].map((line) => line.trim().replace(/\s+/g, ' ').toLowerCase()).join('\n');

function propertyFor(
  store: Store,
  account: number,
  { name, format }: Source,
  listed: Listed,
): Stored<Address> {
  const candidates = sourceType(name, format).allow_deduplication ? store.list(addresses, account) : [];
  return (
    candidates.find((property) => placeOf(property) === placeOf(listed)) ??
    addProperty(store, account, { ...listed, ...newAddressAt(listed) })
  );
}

const ofPartner = (stay: PartnerStay): Incoming => ({
  external_id: stay.confirmation_code,
  isCancelled: stay.status === 'cancelled',
  fields: {
    check_in_date: stay.check_in_date,
    check_out_date: stay.check_out_date,
    check_in_time: stay.arrival_time,
    check_out_time: stay.departure_time,
    total_guests: stay.guests,
    total_adults: stay.adults,
    total_children: stay.children,
    total_infants: stay.infants,
    total_pets: stay.pets,
  },
  record: stay,
});
