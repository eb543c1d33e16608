import type { Address } from '~/models/address';
import { searchGroups, serviceGroups } from './service-groups';

const categories = ['Regular Cleaning', 'Pool', 'Laundry'].map((name, id) => ({
  id,
  name,
  key: '',
  icon_url: null,
}));
const place = (address_name: string, categoryId: number) => ({
  property: { address_name } as Address,
  categoryId,
  category: categories[categoryId],
});
const groups = serviceGroups([place('Loft', 1), place('Barn', 9), place('Barn', 1)], categories);

it.each([
  [' ', ['Pool: Loft,Barn', 'Unknown: Barn', 'Cleaning: ', 'Laundry: ']],
  ['BAR', ['Pool: Barn', 'Unknown: Barn']],
  ['oo', ['Pool: Loft,Barn']],
  ['laun', ['Laundry: ']],
  ['xyz', []],
])('finds "%s"', (search, found) => {
  const shown = searchGroups(groups, search);
  expect(
    shown.map(({ name, places }) => `${name}: ${places.map((place) => place.property.address_name).join()}`),
  ).toEqual(found);
});
