import type { Characteristic } from './genome-category';

/** A room of a property. */
export interface AddressRoom {
  id: number;
  name: string;
  /** From 1 to 4. Null counts as 1. */
  floor: number | null;
  /** "bedroom", "living_room" … */
  category: string;
  characteristics?: Characteristic[];
}
