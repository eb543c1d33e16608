import { kind } from '../store.ts';

/** A location in the lock vendor's system. */
export interface LockLocation {
  address1: string;
  address2: string | null;
  /** Not called `address_id`, because the location stays when the property is deleted. */
  linked_address_id: number | null;
}

export const lockLocations = kind<LockLocation>('lock-location');

export interface LockDevice {
  location_id: number;
  device_name: string;
  display_name: string | null;
  in_use: boolean;
}

export const lockDevices = kind<LockDevice>('lock-device');
