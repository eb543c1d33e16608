export type SyncStatus = 'success' | 'failure' | 'running';

/** One sync of a source, which the screens call an audit log. */
export interface GuestReservationSyncRun {
  id: number;
  status: SyncStatus;
  created_at: string;
  guest_reservation_source_type: { name: string; logo_url: string | null };
  /** Any JSON. `sync_results.units[].adapted_address` are the properties that it touched. */
  data?: unknown;
  failure_info?: unknown;
}

export interface SyncRunFilters {
  status?: SyncStatus | '';
  address_ids?: readonly number[];
}
