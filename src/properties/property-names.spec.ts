import { buildAddressName } from './property-names';

it.each([
  { address2: 'Apt 4B', name: 'Apt 4B 12 Long Street' },
  { address2: '4B', name: 'Unit 4B 12 Long Street' },
  { address2: '', name: '12 Long Street' },
  { address2: 'Suite 1200, East Tower', name: 'Suite 1200, East Tower 12 Lo' },
  { address2: '4B', address_name: 'The yellow house at the end of the road', name: undefined },
])('names a property with unit "$address2" and name "$address_name"', ({ address2, address_name, name }) => {
  const property = { address1: '12 Long Street', address2, address_name: address_name ?? null };
  expect(buildAddressName(property)).toBe(name ?? address_name);
});
