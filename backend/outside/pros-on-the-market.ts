import { fail, type BackEnd } from '../http.ts';
import { listings, type Listing } from '../records/listing.ts';
import { platform } from '../store.ts';

/** Raises the hourly rate that a pro of the marketplace asks from every account. Booked jobs keep their price. */
export function raiseRate({ store }: BackEnd, rate: Pick<Listing, 'homekeeper_id' | 'minimum_rate'>): void {
  const { id } =
    store.find(listings, String(rate.homekeeper_id)) ?? fail(422, 'This pro is not on the marketplace.');
  store.update(listings, platform, id, rate);
}
