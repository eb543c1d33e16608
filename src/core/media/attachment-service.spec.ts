import { storageName } from './attachment-service';

it.each([
  ['../../other/door 1.png', 'door1.png'],
  ['a\\%2e%2e', '_2e_2e'],
  ['..', 'file'],
])('stores the file %s as %s', (filename, name) => expect(storageName(filename)).toBe(name));
