import type { BackEnd } from '../http.ts';
import { items, type Item } from '../records/item.ts';
import type { Store, Stored } from '../store.ts';

export const itemNamed = (
  store: Store,
  account: number,
  { address_id, name }: Pick<Item, 'address_id' | 'name'>,
): Stored<Item> | undefined =>
  store.where(items, account, 'address_id', address_id).find((item) => item.consumable && item.name === name);

/** Sets the stock of the item of this name at the property, which gets the item if it has none. */
export function countItem(
  { store }: BackEnd,
  account: number,
  counted: { address_id: number; name: string; category_id: number | null; count: number },
): void {
  const { address_id, name, category_id, count: current_quantity } = counted;
  const item = itemNamed(store, account, counted);
  if (item) {
    store.update(items, account, item.id, { current_quantity });
    return;
  }
  const category = store.list(items, account).find(({ model }) => model.category.id === category_id)?.model
    .category ?? {
    id: category_id ?? 0,
    name,
    default_icon_url: '/assets/svg/cube.svg',
    room_categories: [],
    consumable: true,
  };
  store.create(items, account, {
    address_id,
    name,
    state: 'active',
    consumable: true,
    installation_date: null,
    description: null,
    photo_url: null,
    model: { id: category.id, name: category.name, model: null, kind: 'generic', category },
    min_quantity: null,
    current_quantity,
    max_quantity: null,
    opportunistic_quantity: null,
    where_to_order: null,
  });
}
