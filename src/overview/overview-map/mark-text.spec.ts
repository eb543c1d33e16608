import { textOf } from './mark-text';
import type { PlacedProperty } from './placed-property';

const home = (name: string, city: string) => ({ name, city }) as PlacedProperty;

it.each<[string, PlacedProperty[], number | null, string]>([
  ['a property shows its name', [home('Sunset Loft', 'Austin')], null, 'Sunset Loft'],
  [
    'a group shows its cities',
    [home('Loft', 'Henderson'), home('Villa', 'Las Vegas'), home('Condo', 'Las Vegas')],
    9,
    'Las Vegas, Henderson',
  ],
  [
    'a building has the name that its homes share',
    [home('Palm Court 4A', 'Austin'), home('Palm Court 5C', 'Austin')],
    null,
    'Palm Court',
  ],
  ['a nameless building shows its city', [home('Loft', 'Austin'), home('Villa', 'Austin')], null, 'Austin'],
])('%s', (_, properties, opensAt, text) => {
  expect(textOf({ key: '', at: [0, 0], properties, opensAt })).toBe(text);
});
