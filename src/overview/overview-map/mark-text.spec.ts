import type { MapProperty } from './map-property';
import { type MarkText, textOf } from './mark-text';

const home = (name: string, city: string, note?: string, tone?: MapProperty['tone']) =>
  ({ name, city, note, tone }) as MapProperty & { latitude: number; longitude: number };

it.each<[string, MapProperty[], number | null, MarkText]>([
  [
    'a property says its name and news',
    [home('Loft', 'Austin', 'Cleaning 11 AM', 'accent')],
    null,
    { title: 'Loft', note: 'Cleaning 11 AM', tone: 'accent' },
  ],
  [
    'a group says where it is and what is most urgent',
    [
      home('Loft', 'Henderson', 'No pro yet', 'amber'),
      home('Villa', 'Las Vegas', 'Cleaning 11 AM', 'accent'),
      home('Condo', 'Las Vegas', 'Leak', 'red'),
    ],
    9,
    { title: 'Las Vegas, Henderson', note: 'Leak +1', tone: 'red' },
  ],
  [
    'a building has the name that its homes share',
    [home('Palm Court 4A', 'Austin'), home('Palm Court 5C', 'Austin')],
    null,
    { title: 'Palm Court', note: '', tone: undefined },
  ],
  [
    'or that of its town',
    [home('Loft', 'Austin'), home('Villa', 'Austin')],
    null,
    { title: 'Austin', note: '', tone: undefined },
  ],
])('%s', (_, properties, opensAt, text) => {
  expect(textOf({ key: '', at: [0, 0], properties: properties as never, opensAt })).toEqual(text);
});
