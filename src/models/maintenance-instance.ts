import type { RoomObject } from './room-object';

export interface MaintenanceStep {
  title: string;
  description: string;
  medias: { url: string }[];
}

/** Work that is recommended for a kind of item, every `frequency` units. */
export interface MaintenanceDefinition {
  id: number;
  name: string;
  photo_url: string | null;
  frequency: number;
  /** In the singular: "month", "year". */
  frequency_unit: string;
  steps: MaintenanceStep[];
}

/** The part of a maintenance that a timeline needs. */
export interface DueMaintenance {
  maintenance: Pick<MaintenanceDefinition, 'id' | 'name'>;
  room_object: Pick<RoomObject, 'id' | 'name'> | null;
  /** "yyyy-MM-dd". */
  due_date: string;
}

/** Work that is to be done on an asset by a certain day, or was done. */
export interface MaintenanceInstance extends DueMaintenance {
  maintenance: MaintenanceDefinition;
  room_object: Pick<RoomObject, 'id' | 'name' | 'model'>;
  next_due_date?: string;
  last_maintenance_at: string | null;
}
