import { DateTime } from 'luxon';
import { items, upkeep, type ItemCategory } from '../records/item.ts';
import { Sample } from '../sample.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';

const category = (
  id: number,
  name: string,
  icon: string,
  room: string,
  consumable: boolean,
): ItemCategory => ({
  id,
  name,
  default_icon_url: `/assets/svg/${icon}.svg`,
  room_categories: [room],
  consumable,
});

const supplies: [ItemCategory, min: number, max: number][] = [
  [category(1, 'Toilet Paper', 'ellipse', 'bathroom', true), 8, 16],
  [category(2, 'Paper Towels', 'document', 'kitchen', true), 4, 8],
  [category(3, 'Dish Soap', 'water', 'kitchen', true), 2, 4],
  [category(4, 'Coffee', 'cafe', 'kitchen', true), 2, 4],
  [category(5, 'Shampoo', 'flask', 'bathroom', true), 2, 4],
];
const assets: [ItemCategory, installed: number, task: string, months: number][] = [
  [category(101, 'Refrigerator', 'snow', 'kitchen', false), 2019, 'Clean the condenser coils', 6],
  [category(102, 'Air Conditioner', 'thermometer', 'living_room', false), 2021, 'Change the air filter', 3],
  [category(103, 'Water Heater', 'flame', 'utility_room', false), 2016, 'Flush the tank', 12],
];

export const sampleItems = new Sample(({ store, need }) => {
  const { account_id } = need(sampleAccounts).rental;
  const common = { state: 'active', description: null, photo_url: null } as const;
  const model = (category: ItemCategory) => ({
    id: category.id,
    name: category.name,
    model: null,
    kind: 'generic' as const,
    category,
  });
  for (const [place, { id: address_id }] of Object.values(need(sampleProperties).rental).entries()) {
    for (const [index, [category, min, max]] of supplies.entries()) {
      store.create(items, account_id, {
        ...common,
        address_id,
        name: category.name,
        consumable: true,
        installation_date: null,
        model: model(category),
        min_quantity: min,
        current_quantity: (place + index) % 5 ? max - ((place + index) % 3) : min - 1,
        max_quantity: max,
        opportunistic_quantity: min + 1,
        where_to_order: 'other',
      });
    }
    for (const [index, [category, year, task, months]] of assets.entries()) {
      const item = store.create(items, account_id, {
        ...common,
        address_id,
        name: category.name,
        consumable: false,
        installation_date: `${year + (place % 4)}-01-01`,
        model: model(category),
        min_quantity: null,
        current_quantity: null,
        max_quantity: null,
        opportunistic_quantity: null,
        where_to_order: null,
      });
      const due = DateTime.now().plus({ days: 6 + ((place * 17 + index * 41) % 150) });
      store.create(upkeep, account_id, {
        address_id,
        room_object_id: item.id,
        maintenance: {
          id: category.id,
          name: task,
          photo_url: null,
          frequency: months,
          frequency_unit: 'month',
          steps: [{ title: task, description: 'Follow the manual of the appliance.', medias: [] }],
        },
        next_due_date: due.toISODate(),
        last_maintenance_at: due.minus({ months }).toISO(),
      });
    }
  }
});
