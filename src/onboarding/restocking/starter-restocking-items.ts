import type { GenomeCategory } from '~/models/genome-category';
import type { ChosenItem } from '../chosen-items/chosen-items';

// Not translated: the names are keys, spelled as in the catalogue.
const STARTER_RESTOCKING_ITEMS = [
  { name: 'Toilet Paper', current: 40, min: 10, max: 60 },
  { name: 'Paper Towels', current: 20, min: 5, max: 30 },
  { name: 'Dish Soap', current: 3, min: 1, max: 5 },
  { name: 'Hand Soap', current: 6, min: 2, max: 8 },
  { name: 'Laundry Detergent', current: 40, min: 10, max: 60 },
  { name: 'Dishwasher Detergent', current: 30, min: 8, max: 45 },
  { name: 'Trash Bags', current: 40, min: 10, max: 60 },
  { name: 'Coffee', current: 5, min: 2, max: 8 },
  { name: 'Coffee Filters', current: 100, min: 20, max: 150 },
  { name: 'Shampoo', current: 6, min: 2, max: 10 },
  { name: 'Conditioner', current: 6, min: 2, max: 10 },
  { name: 'Body Wash', current: 6, min: 2, max: 10 },
];

/** What nearly every rental needs, as far as the catalogue has it. */
export function starterItems(categories: readonly GenomeCategory[]): ChosenItem[] {
  return STARTER_RESTOCKING_ITEMS.flatMap((item) => {
    const category = categories.findLast(({ name }) => name === item.name);
    return category ? [{ ...item, categoryId: category.id, icon: category.default_icon_url }] : [];
  });
}
