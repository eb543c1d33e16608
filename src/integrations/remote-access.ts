/** A tool that the account has connected. A lock has the type "remote_property_access" and the key "remote_lock". */
export interface CustomerIntegration {
  id: number;
  type: string;
  key: string;
  /** Of a linked HR system. */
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
  /** The property that it is linked to. */
  address: { id: number } | null;
  remote_access_devices: RemoteAccessDevice[];
}

export interface RemoteAccessDevice {
  id: number;
  /** The vendor's name for it. */
  device_name: string;
  display_name: string | null;
  /** Chosen for the property that its location is linked to. */
  in_use: boolean;
}
