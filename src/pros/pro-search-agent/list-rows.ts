import { translate } from '~/core/translation/translation-service';
import type { Address } from '~/models/address';
import type { TableCell } from '~/ui-kit/layout/table/table-cell';
import type { ListName } from '../list-choice';
import { byId, propertyName } from '../shared/pro-places';
import type { ListedPriority } from '../shared/pro-records';

/** A priority list, as a row of the table. */
export interface ListRow {
  id: string;
  list: Partial<ListName>;
  Properties: TableCell;
  Service: TableCell;
  Actions: TableCell;
}

/** The lists in the order in which they first appear, without those of properties that the person does not see. */
export function listRows(priorities: readonly ListedPriority[], properties: readonly Address[]): ListRow[] {
  const known = byId(properties);
  const lists = new Map<string, ListedPriority[]>();
  for (const place of priorities) {
    const id = `${place.address_id}:${place.service_type?.id ?? ''}`;
    lists.set(id, [...(lists.get(id) ?? []), place]);
  }

  return [...lists].flatMap(([id, places]) => {
    const { address_id, service_type: category } = places[0] as ListedPriority;
    const property = known.get(address_id);
    if (!property) return [];
    const names = places
      .toSorted((a, b) => (a.priority ?? 0) - (b.priority ?? 0))
      .map(({ object }) => object?.first_name || translate('new pros'));
    return {
      id,
      list: { addressId: property.id, categoryId: category?.id },
      Properties: { value: propertyName(property), color: property.color, addressId: property.id },
      Service: { value: category ? translate(category.name) : '', icon: category?.icon_url },
      Actions: {
        value: translate('Contact {names}', { names: names.join(', ') }),
        icon: 'assets/svg/chatbubble.svg',
        truncate: true,
      },
    };
  });
}
