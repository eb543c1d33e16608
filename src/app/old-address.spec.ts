import { currentAddress } from './old-address';

it.each([
  ['#/schedule', '?a=1', '/schedule?a=1'],
  ['#/overview?propertyId=5', '?a=1', '/overview?propertyId=5&a=1'],
  ['#//host.example/x', '', '/host.example/x'],
  ['#/\\host.example', '', '/host.example'],
  ['#/', '', '/'],
  ['#details', '?a=1', null],
  ['', '', null],
])('opens %s%s as %s', (hash, search, address) => {
  expect(currentAddress({ hash, search })).toBe(address);
});
