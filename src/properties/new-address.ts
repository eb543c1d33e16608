import type { Address } from '~/models/address';

/** What a property is created from. */
export interface NewAddress extends Pick<
  Address,
  'address1' | 'address2' | 'city' | 'zip' | 'add_state' | 'country_code' | 'latitude' | 'longitude'
> {
  /** Left out if the property has no name. */
  address_name?: string;
  /** The pro for whom a sign-up creates the property. */
  homekeeper_id?: number;
}
