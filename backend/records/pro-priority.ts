import { kind } from '../store.ts';

/** There is one priority list for each property and service category. */
export interface ListName {
  address_id: number;
  service_type_id: number;
}

/** "favorited" pros are asked in order of priority, "approved" pros after them, "blocked" pros never. */
export type Collection = 'favorited' | 'approved' | 'blocked';

/** A place on the list that says which pro is asked first for a kind of work at a property. */
export interface ProPriority extends ListName {
  /** Null for the Find New Pro slot, which stands for pros whom the platform finds. */
  homekeeper_id: number | null;
  collection: Collection;
  /** Places with priority 1 are asked first, and places with the same number together. */
  priority: number | null;
  /** The order of places with the same priority, or with none. */
  position: number;
  /** Whether the pro gets the job without being asked. */
  ignore_homekeeper_availability: boolean;
  /** Whether the pro was added for all properties, including future ones. */
  is_for_all?: true;
}

export const proPriorities = kind<ProPriority>('pro-priority');

export const isSlot = (place: ProPriority): boolean => place.homekeeper_id === null;

export const isInUse = (place: ProPriority): boolean => place.collection !== 'blocked';
