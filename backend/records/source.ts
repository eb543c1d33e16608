import { kind } from '../store.ts';
import type { SourceFormat } from './source-type.ts';

/** Reports stays: a calendar feed, a rental system or the concierge. Holds no credentials. */
export interface Source {
  /** Name and format identify the entry in the catalogue. */
  name: string;
  format: SourceFormat;
  /** "paused" if the other side refuses access, or if the source has never worked. */
  state: 'active' | 'paused' | 'inactive';
  guest_reservation_fetch_status: 'pending' | 'success' | 'failure';
  /** The time of the last successful sync. */
  last_sync_at: string | null;
  /** The last sync, successful or not. */
  last_read_at?: string;
  /** How many daily syncs in a row have failed. */
  failed_days?: number;
  /** Whether the last daily sync suddenly reported no stays. Only a second such report ends them. */
  was_empty?: boolean;
  /** Stays of this source that the host has deleted. Syncs don't add them again. */
  deleted_stays?: { address_id: number; external_id: string }[];

  // Only for feeds.
  address_id?: number;
  url?: string;

  // Only for rental systems.
  connection_id?: number;
  /** The property of each listing. */
  listings?: Record<string, number>;
}

export const sources = kind<Source>('reservation-source');

export const propertiesOf = ({ address_id, listings = {} }: Source): number[] =>
  address_id ? [address_id] : Object.values(listings);

export interface SyncRun {
  source_id: number;
  name: string;
  format: SourceFormat;
  address_ids: number[];
  status: 'success' | 'failure' | 'running';
  created_at: string;
  data: object | null;
  failure_info: { message: string } | null;
}

export const syncRuns = kind<SyncRun>('sync-run');

/** Says which value of a source fills a field of its stays. */
export interface Mapping {
  source_id: number;
  field_id: number;
  field_type: 'OverridableVeskField' | 'UserCustomField';
  /** A variable in double braces. If null, the source fills the field as usual. */
  source_data: string | null;
}

export const mappings = kind<Mapping>('source-mapping');
