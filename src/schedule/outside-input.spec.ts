import { storageName } from './attachments';
import { telAddress } from './dial';

it.each([
  ['+1 (619) 555-0100', 'tel:+16195550100'],
  ['*21*619+555#', 'tel:21619555'],
  ['none', null],
  [undefined, null],
])('dials %s as %s', (phone, address) => expect(telAddress(phone)).toBe(address));

it.each([
  ['../../other/door 1.png', 'door_1.png'],
  ['a\\%2e%2e', '_2e_2e'],
  ['..', 'picture'],
])('stores the file %s as %s', (filename, name) => expect(storageName(filename)).toBe(name));
