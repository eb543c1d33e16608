import type { Address } from './address';
import type { RoomObject } from './room-object';

export type PlanFrequency = 'weeks' | 'months' | 'years';

/** A recurring maintenance task of one property. */
export interface MaintenancePlan {
  id: number;
  name: string;
  description: string | null;
  /** Null once the property is deleted. */
  address: Pick<Address, 'id' | 'address_name' | 'address1'> | null;
  room_object: RoomObject | null;
  /** An ISO date or date-time. When the day has come, the back end sets the next one. */
  next_do_date: string;
  frequency_number: number;
  frequency: PlanFrequency;
}
