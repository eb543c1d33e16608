import { kind } from '../store.ts';

/** How a pro offers their work on the marketplace. It belongs to the platform. */
export interface Listing {
  homekeeper_id: number;
  /** The ids of the regions that they serve, both ends included. */
  regions: [from: number, to: number];
  service_type_ids: number[];
  rating: number;
  /** 1 is Monday. */
  weekdays: number[];
  /** The earliest start and the latest finish, as "HH:mm" at the property. */
  hours: [from: string, to: string];
  /** The least that they take for an hour, in cents. */
  minimum_rate: number;
  /** Up to and including this day, work from elsewhere fills their calendar. */
  busy_until: string | null;
}

export const listings = kind<Listing>('listing', (listing) => String(listing.homekeeper_id));
