import { kind } from '../store.ts';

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
  state: 'active';
  address_name: string | null;
  color: string | null;
  display_order?: number;
  custom_fields: Record<string, string | number | boolean | null>;
  /** What is known of the building itself. */
  details?: Record<string, string | number | null>;
  [detail: string]: unknown;
}

export const addresses = kind<Address>('address');
