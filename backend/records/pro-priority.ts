import { kind } from '../store.ts';

/** Names a priority list: one is kept for each property and service category. */
export interface ListName {
  address_id: number;
  service_type_id: number;
}

/** Asked in the order of their priorities, asked after those, not asked. */
export type Collection = 'favorited' | 'approved' | 'blocked';

/** A place on the list that says who is asked first for a kind of work at a property. */
export interface ProPriority extends ListName {
  /** Nothing for the Find New Pro slot, which stands for the pros whom the platform finds. */
  homekeeper_id: number | null;
  collection: Collection;
  /** 1 is asked first; places of the same number are asked together. */
  priority: number | null;
  /** Orders places that no priority tells apart. */
  position: number;
  /** The pro gets the job at once, without being asked. */
  ignore_homekeeper_availability: boolean;
  /** The pro was added for all properties, which those mean too that come later. */
  is_for_all?: true;
}

export const proPriorities = kind<ProPriority>('pro-priority');

export const isSlot = (place: ProPriority): boolean => place.homekeeper_id === null;

export const isInUse = (place: ProPriority): boolean => place.collection !== 'blocked';
