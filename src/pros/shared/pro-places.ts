import type { Address } from '~/models/address';
import type { Pro } from '~/models/pro';
import type { ServiceCategory } from '~/models/service-category';

/** A pro's place on the list of one property and one service category. */
export interface ProPlace {
  property: Address;
  categoryId: number;
  /** Missing for a category that the back end does not list. */
  category?: ServiceCategory;
}

export const propertyName = ({ address_name, address1 }: Address): string => address_name || address1;

export const byId = <T extends { id: number }>(records: readonly T[] = []): Map<number, T> =>
  new Map(records.map((record) => [record.id, record]));

/** The pro's places in order, without properties that the person does not see. */
export function placesOf(
  pro: Pro | undefined,
  properties: readonly Address[],
  categories: readonly ServiceCategory[] = [],
): ProPlace[] {
  const [knownProperties, knownCategories] = [byId(properties), byId(categories)];
  return (pro?.address_homekeeper_priorities ?? []).flatMap(({ address_id, service_type_id: categoryId }) => {
    const property = knownProperties.get(address_id);
    return property ? { property, categoryId, category: knownCategories.get(categoryId) } : [];
  });
}
