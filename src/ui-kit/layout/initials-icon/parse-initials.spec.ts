import { parseInitials } from './parse-initials';

it.each([
  ['Front Desk', 'FD'],
  ['desk', 'D'],
  ['A B C', 'AC'],
  ['North-West Team', 'NT'],
  ['Élodie Brûlé', 'ÉB'],
  ['Анна Новак', 'АН'],
  ['Pool (spare)', 'PS'],
  ['+1 (555) 123-4567', '14'],
  [null, ''],
])('%s: %s', (name, initials) => {
  expect(parseInitials(name)).toBe(initials);
});
