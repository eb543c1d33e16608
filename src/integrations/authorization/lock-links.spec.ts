import { matchLocations } from './lock-links';

const location = (id: number, address2: string | null, linkedTo?: number) => ({
  id,
  address1: '1 Elm Street',
  address2,
  address: linkedTo ? { id: linkedTo } : null,
  remote_access_devices: [],
});
const properties = [
  { id: 1, address1: '1 Elm Street', address2: '' },
  { id: 2, address1: '1 Elm Street', address2: '' },
  { id: 3, address1: '1 Elm Street', address2: 'B' },
];

it.each([
  ['only the first of two like properties', [location(7, null)], [{ id: 7, address_id: 1 }]],
  ['by the unit', [location(7, 'B'), location(8, 'C')], [{ id: 7, address_id: 3 }]],
  ['a property once', [location(7, 'B'), location(8, 'B')], [{ id: 7, address_id: 3 }]],
  ['nothing that was linked by hand', [location(7, null, 3), location(8, 'B')], []],
])('links %s', (_, locations, links) => {
  expect(matchLocations(locations, properties)).toEqual(links);
});
