import type { MapMark } from './property-groups';
import type { MapProperty } from './map-property';

export interface MarkText {
  title: string;
  note: string;
  tone?: MapProperty['tone'];
}

/** What asks for a hand comes first. */
const TONES: MapProperty['tone'][] = ['red', 'amber', 'accent', 'blue'];

/** A property says its name, a group where it is and what is most urgent in it. */
export function textOf({ properties, opensAt }: MapMark): MarkText {
  const [property, ...others] = properties;
  if (property && !others.length) {
    return { title: property.name, note: property.note ?? '', tone: property.tone };
  }
  const calling = properties
    .filter(({ note, tone }) => note && (tone === 'red' || tone === 'amber'))
    .sort((a, b) => TONES.indexOf(a.tone) - TONES.indexOf(b.tone));
  const [first, ...more] = calling;
  return {
    title: (opensAt === null && commonName(properties)) || citiesOf(properties).join(', '),
    note: first ? `${first.note}${more.length ? ` +${more.length}` : ''}` : '',
    tone: first?.tone,
  };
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
