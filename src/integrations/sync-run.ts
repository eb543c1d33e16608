import type { Address } from '~/models/address';

export type SyncStatus = 'success' | 'failure' | 'running';

/** What a sync has done at each property. */
export interface SyncData {
  sync_results?: { units?: ({ adapted_address?: Partial<Address> | null } | null)[] } | null;
}

/** A sync of a source. The screens call it an audit log. */
export interface GuestReservationSyncRun {
  id: number;
  status: SyncStatus;
  created_at: string;
  guest_reservation_source_type: { name: string; logo_url: string | null };
  /** Any JSON. `sync_results.units[].adapted_address` has the properties that were synced. */
  data?: unknown;
  failure_info?: unknown;
}

export function propertyNamesOf({ data }: GuestReservationSyncRun): string {
  const units = (data as SyncData | null | undefined)?.sync_results?.units;
  return (Array.isArray(units) ? units : [])
    .flatMap((unit) => unit?.adapted_address ?? [])
    .flatMap(({ address_name, address1, address2 }) => address_name || [address1, address2])
    .filter(Boolean)
    .join(', ');
}

export interface SyncRunFilters {
  status?: SyncStatus | '';
  address_ids?: readonly number[];
}
