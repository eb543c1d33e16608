import type { MapProperty } from './map-property';
import { isPlaced } from './placed-property';
import { PropertyGroups } from './property-groups';

const SAN_DIEGO: [west: number, south: number, east: number, north: number] = [-118, 32, -116, 34];

/** The marks for properties this many degrees east of one place. */
function groupsAt(zoom: number, ...east: number[]) {
  const properties = east.map((degrees, index) => ({
    id: index + 1,
    name: `Home ${index + 1}`,
    city: 'San Diego',
    color: null,
    latitude: 32.75,
    longitude: -117.2 + degrees,
  }));
  return new PropertyGroups(properties).within(SAN_DIEGO, zoom);
}

it.each([
  ['two neighbours are told apart', 10, [0, 0.001], [1, 1]],
  ['three neighbours are one group', 10, [0, 0.001, 0.002], [3]],
  ['a group falls apart close by', 16, [0, 0.001, 0.002], [1, 1, 1]],
  ['properties elsewhere are not drawn', 10, [0, 20], [1]],
])('%s', (_, zoom, east, sizes) => {
  expect(groupsAt(zoom, ...east).map(({ properties }) => properties.length)).toEqual(sizes);
});

it('knows the zoom from which a group falls apart, and whether it never does', () => {
  const [group] = groupsAt(10, 0, 0.001, 0.002);
  expect(groupsAt(group?.opensAt ?? 0, 0, 0.001, 0.002).length).toBeGreaterThan(1);
  expect(groupsAt(10, 0, 0, 0)[0]?.opensAt).toBeNull();
});

it.each([
  [32.7, -117.1, true],
  [0, 0, true],
  [null, -117.1, false],
  [32.7, null, false],
])('a property at %s, %s is on the map: %s', (latitude, longitude, expected) => {
  expect(isPlaced({ latitude, longitude } as MapProperty)).toBe(expected);
});
