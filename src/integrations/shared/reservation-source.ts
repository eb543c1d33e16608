import type { Address, AutomaticBookingSetting } from '~/models/address';

/**
 * The ways to connect something. "notification" and "lock" exist only in the application; "csv" is a file to import.
 */
export type IntegrationFormat =
  'api' | 'icalendar' | 'concierge_integration' | 'zapier' | 'csv' | 'notification' | 'lock' | 'locks';

/** An entry of the catalogue. A vendor has an entry for each of its formats. */
export interface GuestReservationSourceType {
  id: number;
  name: string;
  format: IntegrationFormat;
  logo_url: string | null;
  /** A picture above the form. */
  logo_description_image_url?: string | null;
  short_description?: string | null;
  /** Markdown. */
  long_description?: string | null;
  vesk_help_link?: string | null;
  /** If set, imported properties are matched with the account's present ones. */
  allow_deduplication?: boolean;
  active_details?: { key: 'featured' | 'discount' | 'category'; value: string }[];
}

/** All entries of the same name as one, with the fields of the first and the details of all. */
export interface IntegrationSrcType extends GuestReservationSourceType {
  formats?: IntegrationFormat[];
  integrations?: GuestReservationSourceType[];
  discount?: string;
}

/** A source of stays: a calendar feed, a rental system or a login of the concierge. */
export interface GuestReservationSource {
  id: number;
  /** "paused": the source needs new details. */
  state: 'active' | 'paused' | 'inactive';
  /** "pending" until the first sync has ended. */
  guest_reservation_fetch_status: string | null;
  last_sync_at: string | null;
  /** The properties whose stays the source brings. */
  addresses: Address[];
  guest_reservation_source_type: GuestReservationSourceType;

  // Only calendar feeds have the next three fields.
  address_id: number | null;
  url: string | null;
  address_automatic_booking_setting: AutomaticBookingSetting | null;
  /** The property of `address_id`; see `addIntegrationsAddressInfo`. */
  address?: Address;
}

/** `data` has the vendor's credentials, the `code` from its sign-in page, or the concierge's login. */
export interface NewReservationSource {
  guest_reservation_source_type_id: number | string | null;
  data?: object;
}

export function addIntegrationsAddressInfo(
  sources: readonly GuestReservationSource[],
  properties: readonly Address[],
): GuestReservationSource[] {
  const byId = new Map<number | null, Address>(properties.map((property) => [property.id, property]));
  return sources.map((source) => ({ ...source, address: byId.get(source.address_id) }));
}
