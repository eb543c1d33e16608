import type { MapMark } from './property-groups';
import type { MapProperty } from './map-property';

/** A property says its name, a group where it is. */
export function textOf({ properties, opensAt }: MapMark): string {
  return (opensAt === null && commonName(properties)) || citiesOf(properties).join(', ');
}

/** Of the homes of one building: "Palm Court 4A" and "Palm Court 5C" are at "Palm Court". */
function commonName(properties: readonly MapProperty[]): string {
  const [first = [], ...others] = properties.map(({ name }) => name.split(' '));
  const end = first.findIndex((word, index) => others.some((words) => words[index] !== word));
  return first.slice(0, end < 0 ? undefined : end).join(' ');
}

/** The one with most properties first. */
function citiesOf(properties: readonly MapProperty[]): string[] {
  const counts = new Map<string, number>();
  for (const { city } of properties) if (city) counts.set(city, (counts.get(city) ?? 0) + 1);
  return [...counts].sort(([, a], [, b]) => b - a).map(([city]) => city);
}
