import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { allOrFirstFailure } from '~/core/data/all-or-first-failure';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import { WrapperLocalStorageService } from '~/core/storage/wrapper-local-storage-service';
import { CurrentAddressService } from '~/core/window/current-address-service';
import type { Address, AddressSummary } from '~/models/address';
import { TagService } from '~/ui-kit/layout/tag/tag-service';
import type { NewAddress } from '../new-address';

/**
 * Reads and changes single properties; `ClientService` reads the lists. Both share one cache, so every screen that
 * shows a property or a list follows a change made here:
 *
 *     protected readonly property = query(() => this.addresses.detail(this.addressId()));
 *     await this.addresses.updateAddress({ color }, property.id);
 */
@Injectable({ providedIn: 'root' })
export class AddressesService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly currentAddress = inject(CurrentAddressService);
  private readonly device = inject(WrapperLocalStorageService);
  private readonly tags = inject(TagService);

  /** A property with its plans, custom fields, access, parking and photos. */
  detail(id: number): QuerySource<Address> {
    return {
      key: addressQueryKeys.detail(id),
      fetch: () =>
        this.http.get(api`api/v1/customer/addresses/${id}?${{ includes: ['plans', 'custom_fields'] }}`),
    };
  }

  /** A property with its next and last job and the counts of what waits there. */
  summary(id: number): QuerySource<AddressSummary> {
    const counts = ['unpaid_invoices', 'maintenance_due_next_month', 'low_inventory', 'open_issues'];
    const includes = ['next_job', 'last_job', ...counts.map((name) => `${name}_count`)];
    return {
      key: [...addressQueryKeys.detail(id), 'summary'],
      fetch: () => this.http.get(api`api/v1/customer/addresses/${id}?${{ includes }}`),
    };
  }

  getAddress(id: number, force = false): Promise<Address> {
    return this.queries.fetch(this.detail(id), force ? 0 : undefined);
  }

  getAddressWithSummary(id: number): Promise<AddressSummary> {
    return this.queries.fetch(this.summary(id));
  }

  async createAddress(property: NewAddress): Promise<Address> {
    const created = await this.createOneOfMany(property);
    this.refreshLists();
    return created;
  }

  /** Like `createAddress`, but leaves the lists as they are: call `refreshLists` after the last property. */
  createOneOfMany(property: NewAddress): Promise<Address> {
    return this.http.post('api/v1/customer/addresses', property);
  }

  refreshLists(): void {
    this.queries.invalidate(addressQueryKeys.lists());
  }

  async createManyAddresses(addresses: NewAddress[]): Promise<Address[]> {
    const created = await this.http.post<Address[]>('api/v1/customer/addresses/create-many', { addresses });
    this.queries.invalidate(addressQueryKeys.lists());
    return created;
  }

  /** Changes a property and makes it the current one: for the pages about access and parking. */
  async update(changes: Partial<Address>, id: number): Promise<Address> {
    const includes = ['plan', 'custom_fields'];
    const updated = await this.http.put<Address>(
      api`api/v1/customer/addresses/${id}?${{ includes }}`,
      changes,
    );
    this.queries.invalidate(addressQueryKeys.lists(), addressQueryKeys.detail(id));
    this.setCurrentAddress(updated);
    return updated;
  }

  /** Unlike `update`, leaves the current property as it is. */
  async updateAddress(changes: Partial<Address>, id: number): Promise<Address> {
    const updated = await this.http.put<Address>(api`api/v1/customer/addresses/${id}`, changes);
    this.queries.invalidate(addressQueryKeys.lists(), addressQueryKeys.detail(id));
    return updated;
  }

  /** Saves colours by property id. If one fails, the call rejects, but the others are saved. */
  async saveColors(colors: ReadonlyMap<number, string>): Promise<void> {
    const writes = [...colors].map(async ([id, color]) => {
      await this.http.put(api`api/v1/customer/addresses/${id}`, { color });
      this.tags.updateColor(id, color);
    });
    try {
      await allOrFirstFailure(writes);
    } finally {
      this.queries.invalidate(addressQueryKeys.all);
    }
  }

  async updateMany(addresses: (Partial<Address> & { address_id: number })[]): Promise<void> {
    await this.http.put('api/v1/customer/addresses/update-many', { addresses });
    this.queries.invalidate(addressQueryKeys.all);
  }

  /** The back end refuses while the property has plans. */
  async deleteAddress(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/addresses/${id}`);
    this.queries.remove(addressQueryKeys.detail(id));
    this.queries.invalidate(addressQueryKeys.lists());
    if (Number(this.currentAddress.addressId) === id) this.currentAddress.addressId = null;
  }

  /**
   * Sets the property that most screens show and book for. The device keeps the fields that these screens need at once.
   */
  setCurrentAddress(property: Address): void {
    const { id, region_id, plan, timezone, address_name, address1, address2, zip } = property;
    const values = {
      address_id_menu: id,
      region_id,
      plan_id: plan?.id ?? '',
      timezone,
      address_name: address_name || [address1, address2, zip].filter(Boolean).join(', '),
    };
    localStorage.removeItem('job_id');
    localStorage.removeItem('plan');
    this.device.attempt(() => {
      this.currentAddress.addressId = id;
      for (const [key, value] of Object.entries(values)) localStorage.setItem(key, String(value));
    });
  }

  /** The name of the current property. */
  getCurrentAddress(): string | null {
    return localStorage.getItem('address_name');
  }

  /** The current property's time zone. */
  getTimezone(): string | null {
    return localStorage.getItem('timezone');
  }
}
