import { kind } from '../store.ts';
import type { SourceFormat } from './source-type.ts';

/** What brings in stays: a calendar feed, a rental system, or the concierge. It holds no credentials. */
export interface Source {
  /** With the format, its entry of the catalogue. */
  name: string;
  format: SourceFormat;
  /** "paused": the other side no longer lets it in. */
  state: 'active' | 'paused' | 'inactive';
  guest_reservation_fetch_status: 'pending' | 'success' | 'failure';
  /** Of the last sync that succeeded. */
  last_sync_at: string | null;
  /** Of the last sync, however it went. */
  last_read_at?: string;
  /** How many daily syncs in a row have failed. */
  failed_days?: number;
  /** The last sync told no stay at all, which was not believed. */
  was_empty?: boolean;
  /** Those of its stays that the host has deleted. They are not taken in again. */
  deleted_stays?: { address_id: number; external_id: string }[];

  // A feed.
  address_id?: number;
  url?: string;

  // A rental system.
  connection_id?: number;
  /** The property of each of its listings. */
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

/** Which value of a source fills a field of its stays. */
export interface Mapping {
  source_id: number;
  field_id: number;
  field_type: 'OverridableVeskField' | 'UserCustomField';
  /** A variable in double braces. Null leaves the field as the source fills it by itself. */
  source_data: string | null;
}

export const mappings = kind<Mapping>('source-mapping');
