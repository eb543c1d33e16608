import type { GenomeCategory } from '~/models/genome-category';

// Not translated: the names are keys of the catalogue.
const FIRST_CONSUMABLES = [
  'Toilet Paper',
  'Paper Towels',
  'Dish Soap',
  'Hand Soap',
  'Laundry Detergent',
  'Dishwasher Detergent',
  'Trash Bags',
  'Coffee',
  'Coffee Filters',
  'Shampoo',
  'Conditioner',
  'Body Wash',
];

// Not translated: the names are keys of the catalogue.
const COMMON_ASSETS = [
  'Refrigerator',
  'Oven',
  'Dishwasher',
  'Washing Machine',
  'Dryer',
  'Water Heater',
  'Air Conditioner',
  'Heater',
];

type Named = Pick<GenomeCategory, 'id' | 'name'>;

/** The common appliances that the account does not have yet. */
export function missingAssets(categories: readonly Named[], existing: ReadonlySet<number>): number[] {
  return categories
    .filter(({ id, name }) => COMMON_ASSETS.includes(name) && !existing.has(id))
    .map(({ id }) => id);
}

export function sortConsumables<T extends Named>(categories: readonly T[]): T[] {
  return sortBy(categories, ({ name }) =>
    FIRST_CONSUMABLES.includes(name) ? FIRST_CONSUMABLES.indexOf(name) : FIRST_CONSUMABLES.length,
  );
}

export function sortAssets<T extends Named>(categories: readonly T[], preselected: readonly number[]): T[] {
  return sortBy(categories, ({ id, name }) =>
    preselected.includes(id) ? 0 : COMMON_ASSETS.includes(name) ? 1 : 2,
  );
}

const sortBy = <T>(list: readonly T[], rank: (entry: T) => number): T[] =>
  list.toSorted((a, b) => rank(a) - rank(b));
