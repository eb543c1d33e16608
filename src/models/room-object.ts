/** Something in a property: an asset, which is maintained, or a consumable, which is restocked. */
export interface RoomObject {
  id: number;
  address_id: number;
  name: string;
  consumable: boolean;
  /** Of consumables only. */
  min_quantity: number | null;
  current_quantity: number | null;
  max_quantity: number | null;
}

export function isRunningLow({ consumable, current_quantity, min_quantity }: RoomObject): boolean {
  return consumable && current_quantity !== null && min_quantity !== null && current_quantity < min_quantity;
}
