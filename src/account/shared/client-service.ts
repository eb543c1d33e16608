import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { CurrentAddressService } from '~/core/window/current-address-service';
import type { Address } from '~/models/address';
import type { ClientSettings, ClientSettingsChange } from '~/models/client-settings';
import type { Customer, NewCustomer } from '~/models/customer';
import type { MeRecord } from '~/models/me-record';
import { AccountMirror } from './account-mirror';
import { ArrivingProperties } from './arriving-properties';
import { propertyFields } from './property-fields';

const MINUTE = 60_000;

/** Fields of a property, followed by the fields of its automatic-booking setting. */
const BASIC_FIELDS = [
  ...propertyFields('kept', 'list'),
  'automatic_booking_enabled',
  'key',
  'name',
  'booking_cancellation_strategy',
  'required_team_service',
  'booking_end_time_no_later_than',
  'booking_start_time_no_earlier_than',
  'book_when_days_left_to_check_in_date_is_within',
];
const DETAIL_FIELDS = ['id', 'state', ...propertyFields('details')];

/**
 * The signed-in account, its settings and its properties, which nearly every screen reads. `query()` shows the
 * sources; the methods answer once, from the same cache:
 *
 *     protected readonly properties = query(() => this.client.properties);
 *     const settings = await this.client.getClientSettings();
 *
 * Code that changes a property invalidates `addressQueryKeys.all`. Services beside this class hold what fewer screens
 * need: billing, codes, past jobs, backup times, the search for pros …
 */
@Injectable({ providedIn: 'root' })
export class ClientService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly mirror = inject(AccountMirror);
  private readonly arriving = inject(ArrivingProperties);
  private readonly currentAddress = inject(CurrentAddressService);

  readonly me: QuerySource<MeRecord> = {
    key: ['me'],
    fetch: async () =>
      this.mirror.account(await this.http.get<MeRecord>('api/v1/customer/me?includes=permissions')),
    age: 10 * MINUTE,
  };

  readonly settings: QuerySource<ClientSettings> = {
    key: ['settings'],
    fetch: async () => this.mirror.settings(await this.http.get<ClientSettings>('api/v1/customer/settings')),
    age: 30 * MINUTE,
  };

  /** All properties, with their basic fields and automatic-booking settings. */
  readonly properties: QuerySource<Address[]> = {
    key: addressQueryKeys.list(),
    fetch: async () => {
      const properties = await this.getProperties(BASIC_FIELDS, 'address_automatic_booking_setting');
      await this.arriving.compare(this.arriving.countKnown(), properties.length);
      return this.mirror.properties(properties);
    },
    age: 3 * MINUTE,
    keep: 10 * MINUTE,
  };

  /** Like `properties`, but with plans, access, parking and photos. */
  readonly detailedProperties: QuerySource<Address[]> = {
    key: addressQueryKeys.list('detailed'),
    fetch: async () => {
      // Both lists are read at the same moment, so that no old name and no deleted property comes back.
      const [properties, details] = await Promise.all([
        this.getAddresses(true),
        this.getProperties(DETAIL_FIELDS, 'plans'),
      ]);
      const detailsById = new Map(details.map((detail) => [detail.id, detail]));
      return properties.map((property) => ({ ...property, ...detailsById.get(property.id) }));
    },
    age: 3 * MINUTE,
    keep: 10 * MINUTE,
  };

  getMe(force = false): Promise<MeRecord> {
    return this.queries.fetch(this.me, force ? 0 : undefined);
  }

  getClientSettings(): Promise<ClientSettings> {
    return this.queries.fetch(this.settings);
  }

  async saveClientSettings(change: ClientSettingsChange): Promise<ClientSettings> {
    const settings = await this.http.put<ClientSettings>('api/v1/customer/settings', change);
    this.queries.set(this.settings.key, await this.mirror.settings(settings));
    // Reads the account record anew: it also holds names, type and colours.
    this.queries.invalidate(this.me.key, ['customers']);
    return settings;
  }

  getAddresses(force = false): Promise<Address[]> {
    return this.queries.fetch(this.properties, force ? 0 : undefined);
  }

  async getMoreDetailAddresses(force = false): Promise<Address[]> {
    const mustAsk = force || (await this.arriving.areExpected());
    return this.queries.fetch(this.detailedProperties, mustAsk ? 0 : undefined);
  }

  async saveNewAddressesOrder(ids: number[]): Promise<void> {
    await this.http.put('api/v1/customer/addresses/set-addresses-display-order', {
      address_ids_in_order: ids,
    });
    this.queries.invalidate(addressQueryKeys.lists());
  }

  /** The property that the person is working on, or else the first, which becomes the current one. */
  getSelectedAddressId(properties: readonly Address[]): number | null {
    const currentId = Number(this.currentAddress.addressId);
    const property = properties.find(({ id }) => id === currentId) ?? properties[0];
    if (!property) return null;
    this.currentAddress.addressId = property.id;
    return property.id;
  }

  getCustomerInfo(id: number): Promise<Customer> {
    return this.queries.fetch({
      key: ['customers', id],
      fetch: () => this.http.get(api`api/v1/customers/${id}`),
      age: 30 * MINUTE,
    });
  }

  async updateCustomer(
    body: { customer: Partial<NewCustomer & Pick<Customer, 'developer'>> },
    id: number,
  ): Promise<Customer> {
    const customer = await this.http.put<Customer>(api`api/v1/customers/${id}`, body);
    this.queries.invalidate(['customers', id], this.me.key, this.settings.key, ['users']);
    return customer;
  }

  /** The back end adds missing rooms, and lists all on the property's checklist. */
  async saveHomeData(home: {
    address_id: number;
    address_instructions: { beds: number; baths: number; floors_amount: number };
    plan_id?: number;
  }): Promise<void> {
    await this.http.post('api/v1/customer/signup/steps/home-size', home);
  }

  /** Fails with a message for the person if the account has already asked for this feature. */
  async requestUpcomingFeature(request: { key: string | null; note: string }): Promise<void> {
    await this.http.post('api/v1/customer/feature-requests', request);
  }

  private getProperties(fields: string[], includes: string): Promise<Address[]> {
    return this.http.get(api`api/v1/customer/addresses?${{ per_page: 5000, fields, includes }}`);
  }
}
