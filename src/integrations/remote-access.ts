/** A tool that the account has connected. A lock has the type "remote_property_access" and the key "remote_lock". */
export interface CustomerIntegration {
  id: number;
  type: string;
  key: string;
  /** Set for a linked HR system. */
  integration_data?: { name: string } | null;
}

export const REMOTE_LOCK = { type: 'remote_property_access', key: 'remote_lock' } as const;

export const isLockIntegration = ({ type, key }: CustomerIntegration): boolean =>
  type === REMOTE_LOCK.type && key === REMOTE_LOCK.key;

/** A location at the lock vendor. */
export interface RemoteAccessAddress {
  id: number;
  address1: string;
  address2: string | null;
  /** The linked property. */
  address: { id: number } | null;
  remote_access_devices: RemoteAccessDevice[];
}

export interface RemoteAccessDevice {
  id: number;
  /** The device's name at the vendor. */
  device_name: string;
  display_name: string | null;
  /** Whether the device is used for the property that is linked to its location. */
  in_use: boolean;
}
