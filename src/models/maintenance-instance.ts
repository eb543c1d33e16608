import type { RoomObject } from './room-object';

/** What is to be done with an asset by a certain day. */
export interface MaintenanceInstance {
  maintenance: { id: number; name: string };
  room_object: Pick<RoomObject, 'id' | 'name'> | null;
  /** "yyyy-MM-dd". */
  due_date: string;
}
