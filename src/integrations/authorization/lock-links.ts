import type { Address } from '~/models/address';
import type { RemoteAccessAddress } from '../remote-access';

/** Pairs each free location with the first free property that has the same street and unit. Existing links stay. */
export function matchLocations(
  locations: readonly RemoteAccessAddress[],
  properties: readonly Pick<Address, 'id' | 'address1' | 'address2'>[],
): { address_id: number; id: number }[] {
  const taken = new Set(locations.map(({ address }) => address?.id));
  return locations.flatMap(({ id, address, address1, address2 }) => {
    if (address) return [];
    const match = properties.find(
      (property) =>
        !taken.has(property.id) &&
        property.address1 === address1 &&
        (property.address2 ?? '') === (address2 ?? ''),
    );
    if (!match) return [];
    taken.add(match.id);
    return [{ address_id: match.id, id }];
  });
}
