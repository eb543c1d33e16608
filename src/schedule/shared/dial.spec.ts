import { telAddress } from './dial';

it.each([
  ['+1 (619) 555-0100', 'tel:+16195550100'],
  ['*21*619+555#', 'tel:21619555'],
  ['none', null],
  [undefined, null],
])('dials %s as %s', (phone, address) => expect(telAddress(phone)).toBe(address));
