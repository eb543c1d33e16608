/*
 * Describes the reads of connected tools, locks, custom fields and source mappings, and carries
 * out the writes that change them. A read is a `QuerySource`, a key with a fetch function, so
 * building one sends nothing. A write first awaits the back end and then marks the affected keys
 * as stale or refreshes them through the shared `QueryClient`. The first part of a key names its
 * group, and the writes must name the same groups as the reads.
 */
import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import type { QueryRoot } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { CustomerIntegration, RemoteAccessAddress, RemoteAccessDevice } from '../remote-access';
import type {
  MappedFieldType,
  MappingVariable,
  OverridableField,
  ReservationSourceMapping,
} from '../source-mapping';
import { SYNCED } from '../source-query-keys';
import type { CustomField, CustomFieldModel } from './custom-field';

/**
 * Both creating and updating use this shape, so neither accepts an id, a `field_key` or a `type`
 * from the caller.
 */
export type CustomFieldChange = Omit<CustomField, 'id' | 'field_key' | 'type'>;

/**
 * Reading, creating and updating mappings share this path; the lists of fields and variables hang
 * below it.
 */
const MAPPINGS = 'api/v1/customer/guest-reservation-source-mappings';

/** Where the custom values of each kind of record are sent, and the key of the queries that show them. */
const RECORDS = {
  Address: ['addresses', 'addresses'],
  GuestReservation: ['guest-reservations', 'reservations'],
  Booking: ['bookings', 'bookings'],
  Job: ['bookings', 'bookings'],
  IssueReport: ['issue-reports', 'issue-reports'],
  Task: ['issue-reports', 'issue-reports'],
  RoomObject: ['room-objects', 'room-objects'],
} satisfies Record<string, [path: string, QueryRoot]>;

/** The account's connected tools, custom fields and mappings. */
@Injectable({ providedIn: 'root' })
export class IntegrationsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /**
   * The arrow function keeps `this`, so `fetch` can be handed on and called later without the
   * service.
   */
  readonly integrations: QuerySource<CustomerIntegration[]> = {
    key: ['integrations'],
    fetch: () => this.http.get('api/v1/customer/customer-integrations'),
  };

  /** `code` comes from the vendor's sign-in page, `public_token` from its widget. */
  async addIntegration(body: {
    type: string;
    key: string;
    data: { code: string } | { public_token: string };
  }): Promise<CustomerIntegration> {
    const added = await this.http.post<CustomerIntegration>('api/v1/customer/customer-integrations', body);
    // Runs after the POST has succeeded; a rejected request leaves both groups as they were. The
    // lock lists are included because the new tool may be one that brings locations and devices.
    this.queries.invalidate(['integrations'], ['remote-access']);
    return added;
  }

  /** Ends a tool such as the lock. `GuestReservationsService` ends sources of stays. */
  async deactivateIntegration(id: number): Promise<void> {
    await this.http.put(api`api/v1/customer/customer-integrations/${id}/deactivate`);
    this.queries.invalidate(['integrations'], ['remote-access']);
  }

  readonly remoteAccessAddresses: QuerySource<RemoteAccessAddress[]> = {
    key: ['remote-access', 'addresses'],
    fetch: () => this.http.get('api/v1/customer/remote-access-addresses'),
  };

  /**
   * The id is part of the key, so two locations never share an entry, and 'address' keeps a single
   * location apart from the list under 'addresses'.
   */
  remoteAccessAddress(id: number): QuerySource<RemoteAccessAddress> {
    return {
      key: ['remote-access', 'address', id],
      fetch: () => this.http.get(api`api/v1/customer/remote-access-addresses/${id}`),
    };
  }

  readonly remoteAccessDevices: QuerySource<RemoteAccessDevice[]> = {
    key: ['remote-access', 'devices'],
    fetch: () => this.http.get('api/v1/customer/remote-access-devices'),
  };

  /** Links a location to a property; null unlinks it. */
  associateRemoteAccessAddress(body: { address_id: number | null }, id: number): Promise<void> {
    return this.changeLocks(api`api/v1/customer/remote-access-addresses/${id}`, body);
  }

  /**
   * Changes many links in one request. In an entry, `id` is the location and `address_id` the
   * property: { id: 3, address_id: 8 } links location 3 to property 8. Unlike the single change,
   * the type allows no null here, so this cannot unlink.
   */
  associateRemoteAccessAddresses(body: {
    remote_access_addresses_changes: { address_id: number; id: number }[];
  }): Promise<void> {
    return this.changeLocks('api/v1/customer/remote-access-addresses/update-all', body);
  }

  deactivateRemoteAccessAddress(id: number): Promise<void> {
    return this.changeLocks(api`api/v1/customer/remote-access-addresses/${id}/deactivate`);
  }

  updateRemoteAccessDevices(body: { display_name: string; in_use: boolean }, id: number): Promise<void> {
    return this.changeLocks(api`api/v1/customer/remote-access-devices/${id}`, body);
  }

  deactivateRemoteAccessDevices(id: number): Promise<void> {
    return this.changeLocks(api`api/v1/customer/remote-access-devices/${id}/deactivate`);
  }

  /**
   * The shared end of the lock writes. The deactivations pass no body and so send an empty object.
   * The whole 'remote-access' group is named because one change can show in the list of locations,
   * in a single location and in the devices.
   */
  private async changeLocks(path: string, body: object = {}): Promise<void> {
    await this.http.put(path, body);
    this.queries.invalidate(['remote-access']);
  }

  mappings(sourceId: number): QuerySource<ReservationSourceMapping[]> {
    return this.ofMappings('', sourceId);
  }

  overridableFields(sourceId: number): QuerySource<OverridableField[]> {
    return this.ofMappings('/overridable-fields', sourceId);
  }

  mappingVariables(sourceId: number): QuerySource<MappingVariable[]> {
    return this.ofMappings('/variables', sourceId);
  }

  /**
   * Builds the three reads of a source's mappings, which differ in the end of the path. That end
   * is also the last part of the key: for source 7, the variables have the key ['source-mappings',
   * 7, '/variables'].
   */
  private ofMappings<T>(list: string, sourceId: number): QuerySource<T> {
    const wish = { model_type: 'GuestReservation', guest_reservation_source_id: sourceId };
    return {
      key: ['source-mappings', sourceId, list],
      // The fixed path is joined outside the `api` tag; just the query values go through it.
      fetch: () => this.http.get(MAPPINGS + list + api`?${wish}`),
    };
  }

  async saveNewReservationSourceMapping(body: {
    field_id: number;
    field_type: MappedFieldType;
    guest_reservation_source_id: number;
    source_data: string | null;
  }): Promise<void> {
    await this.http.post(MAPPINGS, body);
    // `mappings` is called for its key alone and requests nothing. The refresh is awaited, so the
    // caller's promise stays pending until it has settled.
    await this.queries.refresh(this.mappings(body.guest_reservation_source_id).key);
  }

  /** The stays get the new values with the next sync. */
  async updateIntegrationFields(body: {
    /**
     * Used twice: it is sent with the body, and it selects the source whose mappings become stale.
     */
    guest_reservation_source_id: number;
    mappings: { guest_reservation_source_mapping_id: number; source_data: string | null }[];
  }): Promise<void> {
    await this.http.put(MAPPINGS, body);
    this.queries.invalidate(this.mappings(body.guest_reservation_source_id).key);
  }

  /** Reads again even if this fails: a failed sync is listed, too, and may have paused its source. */
  async startSyncReservation(sourceId: number): Promise<void> {
    // There is no catch, so a failed start still rejects for the caller after the keys in `SYNCED`
    // have been invalidated.
    try {
      await this.http.post(api`api/v1/customer/guest-reservation-sources/${sourceId}/start-sync`, {});
    } finally {
      this.queries.invalidate(...SYNCED);
    }
  }

  /** For one kind of record, or for all. */
  customFields(model?: CustomFieldModel): QuerySource<CustomField[]> {
    return {
      key: ['custom-fields', model ?? ''],
      fetch: () => this.http.get(api`api/v1/customer/custom-fields?${{ model_type: model }}`),
    };
  }

  async addCustomField(body: CustomFieldChange): Promise<void> {
    await this.http.post('api/v1/customer/custom-fields', body);
    this.queries.invalidate(['custom-fields']);
  }

  async updateCustomField(id: number, body: Partial<CustomFieldChange>): Promise<void> {
    await this.http.put(api`api/v1/customer/custom-fields/${id}`, body);
    this.queries.invalidate(['custom-fields']);
  }

  async deleteCustomField(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/custom-fields/${id}`);
    // A custom field can be the target of a mapping, so deleting one also makes the mappings of
    // the sources stale.
    this.queries.invalidate(['custom-fields'], ['source-mappings']);
  }

  async updateCustomFieldValues(
    body: { custom_fields: Record<string, unknown> },
    kind: keyof typeof RECORDS,
    { id }: { id: number },
  ): Promise<void> {
    // The path and the query key can differ, so both come from the table. For a GuestReservation
    // with id 12, the PUT goes to 'guest-reservations/12' under the customer path, while the key
    // to invalidate is 'reservations'. A Job is sent to 'bookings', just as a Booking is.
    const [path, root] = RECORDS[kind];
    await this.http.put(`api/v1/customer/${path}` + api`/${id}`, body);
    this.queries.invalidate([root]);
  }
}
