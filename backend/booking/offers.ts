/*
 * Combines properties, platform services and the account's chosen pros into rows, one for each
 * combination in which the marketplace lists the pro. `termsOf` gives the part of the terms that
 * is the same for every pro, and a `Marketplace` adds what depends on the pro and the property.
 */
import type { RequiredTeamService, TeamAddressService } from '../../src/booking/shared/service-option.ts';
import { addresses } from '../records/address.ts';
import { billingType } from '../records/price.ts';
import { prosOfAccount } from '../records/pro.ts';
import { serviceId, services, type Service } from '../records/service.ts';
import type { TeamService } from '../records/team-service.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';
import { Marketplace } from './marketplace.ts';
import { listPrice } from './prices.ts';

/** The terms of a platform service, which don't depend on the pro. */
export const termsOf = (
  service: Service,
): Pick<RequiredTeamService, 'description' | 'billing_type' | 'frequency_options'> => ({
  description: service.description ?? 'The pro names a price for the work.',
  billing_type: billingType(service),
  frequency_options: service.is_single ? 'once' : 'one_time_or_recurring',
});

export type Terms = ReturnType<typeof termsOf> &
  Pick<TeamAddressService, 'is_base_price_allowed_to_book' | 'prices'>;

/** The platform's services as rows of its pros' own lists, with the property's price and the pro's lowest price. */
export function marketplaceRows(
  session: Session,
  proIds: number[],
  properties: number[],
): Stored<TeamService & { terms: Terms }>[] {
  // Ids of pros who are not in the account are dropped here too.
  const pros = prosOfAccount(session.store, session.account.id).filter(
    (pro) => !pro.is_private && proIds.includes(pro.id),
  );
  if (!pros.length) return [];
  // A property that isn't found adds no rows.
  return properties
    .flatMap((id) => session.get(addresses, id) ?? [])
    .flatMap((property) => services.map((service) => ({ property, service })))
    .flatMap(({ property, service }) => {
      // One instance serves all pros of this property and service, because its list of pros
      // depends on both.
      const market = new Marketplace(session, { property, service });
      const price = listPrice(session, property.id, service);
      return pros.flatMap((pro) => {
        const listing = market.find(pro.id);
        if (!listing) return [];
        // The pro's minimum is rounded up to whole hundreds of cents before `priceFor` converts
        // it: a rate of 3333 for 90 minutes and one pro gives 4999.5, so 5000.
        const lowest_possible_base_price = price === null ? null : market.minimumPrice(listing);
        // Rows for different pros or properties share the same `id`, which comes from the service
        // alone.
        return {
          id: serviceId(service),
          address_id: property.id,
          service_type_id: service.category.id,
          homekeeper_id: pro.id,
          key: `${pro.main_team_id}.${service.key}`,
          service_type_key: service.key,
          name: service.name,
          price,
          auto_pay_limit: null,
          terms: {
            ...termsOf(service),
            is_base_price_allowed_to_book: market.takesPrice(listing),
            prices: { base_price: price, lowest_possible_base_price },
          },
        };
      });
    });
}
