import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { NoTeamAddressService } from '~/models/no-team-address-service';

export interface NewPrice {
  no_team_address_service_id: number | string;
  /** In cents. */
  price: number | string;
}

/** A level of all prices of a property, and what one service costs on it, in cents. */
export interface AddressTier {
  tier_id: number;
  amount: number;
}

/** The prices that the marketplace's pros are offered for work at a property. */
@Injectable({ providedIn: 'root' })
export class AddressPricesService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  priceTable(addressId: number): QuerySource<NoTeamAddressService[]> {
    const filter = { 'filters[address_ids]': addressId };
    return {
      key: [...addressQueryKeys.detail(addressId), 'prices'],
      fetch: () => this.http.get(api`api/v1/customer/no-team-address-services?${filter}`),
    };
  }

  getPriceTable(addressId: number): Promise<NoTeamAddressService[]> {
    return this.queries.fetch(this.priceTable(addressId));
  }

  /** The tier from which this pro, who has raised their rates, can be booked again. */
  getAddressTier(addressId: number, serviceKey: string, proId?: number): Promise<AddressTier> {
    const filter = { service_type_key: serviceKey, homekeeper_id: proId };
    return this.http.get(api`api/v1/customer/addresses/${addressId}/new-tier-service?${filter}`);
  }

  async updateAddressTier(addressId: number, tierId: number): Promise<void> {
    await this.http.put(api`api/v1/customer/addresses/${addressId}`, { tier_id: tierId });
    this.queries.invalidate(this.priceTable(addressId).key);
  }

  async changePrices(addressId: number, prices: NewPrice[]): Promise<void> {
    const body = { new_prices: prices };
    await this.http.post(api`api/v1/customer/addresses/${addressId}/change-services-prices`, body);
    await this.queries.refresh(this.priceTable(addressId).key, ['bookable-services'], ['available-times']);
  }
}
