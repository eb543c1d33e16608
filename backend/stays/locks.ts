import { redeemCode } from '../outside/partner-sign-in.ts';
import { partnerLocks } from '../outside/partner-system.ts';
import { customerIntegrations, type CustomerIntegration } from '../records/integration.ts';
import { lockDevices, lockLocations } from '../records/lock.ts';
import type { Store, Stored } from '../store.ts';

/** Adds the vendor's locations, not linked to any property. Connecting again only adds missing ones. */
export function connectLocks(store: Store, account: number, code: string): Stored<CustomerIntegration> {
  return store.transaction(() => {
    redeemCode(store, 'RemoteLock', code);
    const known = store.list(lockLocations, account).map(({ address1 }) => address1);
    for (const { devices, ...place } of partnerLocks.filter(({ address1 }) => !known.includes(address1))) {
      const { id: location_id } = store.create(lockLocations, account, { ...place, linked_address_id: null });
      for (const device_name of devices) {
        store.create(lockDevices, account, { location_id, device_name, display_name: null, in_use: false });
      }
    }
    return (
      store.list(customerIntegrations, account).find(({ key }) => key === 'remote_lock') ??
      store.create(customerIntegrations, account, { type: 'remote_property_access', key: 'remote_lock' })
    );
  });
}

export function removeLocation(store: Store, account: number, id: number): void {
  store.transaction(() => {
    for (const device of store.list(lockDevices, account)) {
      if (device.location_id === id) store.remove(lockDevices, account, device.id);
    }
    store.remove(lockLocations, account, id);
  });
}
