/** The ids of the rooms that the person has ticked, in their order. */
export function getRooms(rooms: readonly { address_room_id: number; isChecked?: boolean }[]): number[] {
  return rooms.filter(({ isChecked }) => isChecked).map((room) => room.address_room_id);
}
