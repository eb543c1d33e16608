import type { MapMark } from './property-groups';
import type { MapProperty } from './map-property';

/** The name of a property or building, or the cities of a group. */
export function textOf({ properties, opensAt }: MapMark): string {
  return (opensAt === null && commonName(properties)) || citiesOf(properties).join(', ');
}

/** What the names of a building's homes share: "Palm Court" for "Palm Court 4A" and "Palm Court 5C". */
function commonName(properties: readonly MapProperty[]): string {
  const [first = [], ...others] = properties.map(({ name }) => name.split(' '));
  const end = first.findIndex((word, index) => others.some((words) => words[index] !== word));
  return first.slice(0, end < 0 ? undefined : end).join(' ');
}

/** The city with most properties first. */
function citiesOf(properties: readonly MapProperty[]): string[] {
  const counts = new Map<string, number>();
  for (const { city } of properties) if (city) counts.set(city, (counts.get(city) ?? 0) + 1);
  return [...counts].sort(([, a], [, b]) => b - a).map(([city]) => city);
}
