import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { AddressDetail } from '~/models/address-detail';

/** Reads and saves the facts of buildings. */
@Injectable({ providedIn: 'root' })
export class AddressDetailsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  details(addressId: number): QuerySource<AddressDetail[]> {
    return {
      key: [...addressQueryKeys.detail(addressId), 'building'],
      fetch: () => this.http.get(api`api/v1/customer/address-details?${{ address_id: addressId }}`),
    };
  }

  async saveAddressDetails(addressId: number, details: AddressDetail[]): Promise<void> {
    await this.http.post('api/v1/customer/address-details', {
      address_id: addressId,
      address_details: details,
    });
    this.queries.invalidate(this.details(addressId).key);
  }
}
