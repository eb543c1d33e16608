import { kind, type Store, type Stored } from '../store.ts';

/** A room of a property. */
export interface Room {
  address_id: number;
  name: string;
  floor: number;
  /** "bedroom", "living_room" … */
  category: string;
  internal_priority: number;
  order: number;
}

export const rooms = kind<Room>('room');

/** Limits how many rooms are made from a home's size. */
export const MOST_FLOORS = 20;

export const roomType = (text: string): string => text.trim().toLowerCase().replace(/\s+/g, '_');

export function addRoom(
  store: Store,
  account: number,
  room: Pick<Room, 'address_id' | 'name' | 'category'> & Partial<Room>,
): Stored<Room> {
  const usual = { floor: 1, internal_priority: 1, order: 1 };
  return store.create(rooms, account, { ...usual, ...room, category: roomType(room.category) });
}
