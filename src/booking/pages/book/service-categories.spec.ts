import { filterCategories, groupServicesByCategory } from './service-categories';

const categories = groupServicesByCategory([
  { key: 'plumbing', name: 'Plumbing', icon_url: 'tap.svg' },
  { key: 'regular_cleaning', name: 'Regular Cleaning', icon_url: null },
  { key: 'other', name: 'Other', icon_url: null },
  { key: 'aquarium', name: 'Aquarium Care', icon_url: null },
  { key: 'pest_control', name: 'Pest Control', icon_url: null },
  { key: 'drain_cleaning', name: 'Drain Cleaning', icon_url: null },
  { key: 'laundry', name: 'Laundry', icon_url: null },
]);

const found = (search: string) =>
  filterCategories(categories, search).map(
    ({ id, subcategories }) => `${id}: ${subcategories.map(({ name }) => name).join(', ')}`,
  );

it('groups the kinds of work in the order of the back end, each with its own picture or that of its group', () => {
  expect(found('')).toEqual([
    'plumbing: Plumbing, Drain Cleaning',
    'cleaning: House Cleaning, Laundry',
    'other: Aquarium Care',
    'pest_control: Pest Control',
  ]);
  expect(categories[0]?.subcategories.map(({ icon }) => icon)).toEqual(['tap.svg', 'assets/svg/water.svg']);
});

it.each([
  [' CLEAN ', ['plumbing: Drain Cleaning', 'cleaning: House Cleaning, Laundry']],
  ['laun', ['cleaning: Laundry']],
  ['roof', []],
])('finds "%s"', (search, expected) => {
  expect(found(search)).toEqual(expected);
});
