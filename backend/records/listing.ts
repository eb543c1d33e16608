import { kind } from '../store.ts';

/** A pro's offer on the marketplace. It belongs to the platform. */
export interface Listing {
  homekeeper_id: number;
  /** The ids of the first and last region that the pro serves. */
  regions: [from: number, to: number];
  service_type_ids: number[];
  rating: number;
  /** 1 is Monday. */
  weekdays: number[];
  /** The earliest start and the latest finish, as "HH:mm" at the property. */
  hours: [from: string, to: string];
  /** The least that the pro accepts for an hour, in cents. */
  minimum_rate: number;
  /** Until the end of this day, the pro is busy with work from elsewhere. */
  busy_until: string | null;
}

export const listings = kind<Listing>('listing', (listing) => String(listing.homekeeper_id));
