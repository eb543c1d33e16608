import findTimezone from '@photostructure/tz-lookup';
import { DateTime } from 'luxon';
import { kind, type Store, type Stored } from '../store.ts';

/** A property. */
export interface Address {
  address1: string;
  address2: string | null;
  city: string;
  zip: string;
  add_state: string;
  country_code: string;
  latitude: number | null;
  longitude: number | null;
  timezone: string;
  region_id: number;
  state: 'active' | 'deleted';
  address_name: string | null;
  color: string | null;
  display_order?: number;
  custom_fields: Record<string, string | number | boolean | null>;
  /** Facts about the building itself. */
  details?: Record<string, string | number | null>;
  [detail: string]: unknown;
}

export const addresses = kind<Address>('address');

/**
 * A deleted property with its former id, so that past jobs and bills keep their place. The card of its group still pays
 * for them.
 */
export const formerAddresses = kind<Address & { address_id: number }>('former-address', ({ address_id }) =>
  String(address_id),
);

/** The property, even if it was deleted. */
export function placeOf(store: Store, account: number, id: number): Stored<Address> | undefined {
  const present = store.get(addresses, account, id);
  if (present) return present;
  const former = store.find(formerAddresses, String(id));
  return former && { ...former, id, state: 'deleted' };
}

/** A day or moment in the property's time zone. By default now. */
export function localTime(store: Store, account: number, property: number, at?: string): DateTime {
  const zone = store.get(addresses, account, property)?.timezone;
  return at ? DateTime.fromISO(at, { zone }) : DateTime.now().setZone(zone);
}

/** The property's own name, or else its street. Empty without a property. */
export const propertyName = (property: Address | undefined): string =>
  property?.address_name || property?.address1 || '';

export function timezoneAt(latitude: number | null, longitude: number | null): string {
  return latitude === null || longitude === null ? 'America/Los_Angeles' : findTimezone(latitude, longitude);
}

/** The first values of a new property at this place. */
export const newAddressAt = ({
  zip,
  latitude,
  longitude,
}: Pick<Address, 'zip' | 'latitude' | 'longitude'>) => ({
  timezone: timezoneAt(latitude, longitude),
  // A service region covers all postal codes with the same first three digits.
  region_id: Number(/^\d{3}/.exec(zip)?.[0] ?? 0),
  state: 'active' as const,
  color: null,
  custom_fields: {},
});
