import { buildRoomIcons } from '~/checklists/shared/job-to-dos';
import type { AddressRoom } from '~/models/address-room';
import { roomType } from './room-choices';

export interface Floor {
  number: number;
  rooms: { id: number; name: string; picture: string }[];
}

/** The floors that have rooms, from the lowest up. */
export function sortByFloor(rooms: readonly AddressRoom[]): Floor[] {
  const listed = buildRoomIcons(
    rooms.map((room) => ({ ...room, floor: room.floor || 1, category: roomType(room.category) })),
  );
  const numbers = [...new Set(listed.map(({ floor }) => floor))].sort((a, b) => a - b);
  return numbers.map((number) => ({
    number,
    rooms: listed
      .filter(({ floor }) => floor === number)
      .map(({ id, name, icon }) => ({ id, name, picture: `assets/img/icons/rooms/${icon || 'room'}.svg` })),
  }));
}
