import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { UtilService } from '~/core/util/util-service';
import type { NoTeamAddressService } from '~/models/no-team-address-service';
import { AddressPricesService, type NewPrice } from '~/properties/shared/address-prices-service';

/** The whole price table with a new price for one service. Services that are priced after the job can't be changed. */
export function buildRateChangePayload(
  table: readonly NoTeamAddressService[],
  serviceKey: string,
  newPrice: number | null | undefined,
): NewPrice[] {
  const rows = table.filter(({ billing_type }) => billing_type !== 'price_later');
  if (!newPrice || !rows.some(({ key }) => key === serviceKey)) {
    throw new Error('The price of this service cannot be changed.');
  }
  return rows.flatMap(({ id, key, prices }) => {
    const price = key === serviceKey ? newPrice : prices.base_price;
    return price === null ? [] : { no_team_address_service_id: id, price };
  });
}

/** Raises a property's price for a service to a pro's rate. */
@Injectable({ providedIn: 'root' })
export class RateChange {
  private readonly prices = inject(AddressPricesService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  /** Shows a toast once the services and times are up to date. The price is in cents. */
  async changeServiceRates(
    addressId: number,
    serviceKey: string,
    price: number | null | undefined,
  ): Promise<void> {
    // Reads anew, because all other prices are sent back as they are.
    const table = await this.queries.fetch(this.prices.priceTable(addressId), 0);
    await this.prices.changePrices(addressId, buildRateChangePayload(table, serviceKey, price));
    this.util.showSuccess('Rates updated!');
  }
}
