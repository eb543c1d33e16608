import { englishCountryName } from '../countries';
import { GAZETTEER, streetsOf, type Town } from './gazetteer';
import type { Place, Places, PlaceSuggestion } from './places';

const MOST_SUGGESTIONS = 5;
/** In degrees: how far houses lie from the middle of their town, and unknown towns from a known one nearby. */
const IN_TOWN = 0.01;
const NEAR_TOWN = 0.2;

const COUNTRY_LABELS: Record<string, string> = { US: 'USA', GB: 'UK' };
const STREET_WORDS: Record<string, string> = {
  st: 'Street',
  ave: 'Avenue',
  rd: 'Road',
  dr: 'Drive',
  ln: 'Lane',
  blvd: 'Boulevard',
  ct: 'Court',
  pl: 'Place',
};
const STREET_END = /\b(st|street|ave|avenue|rd|road|dr|drive|ln|lane|blvd|boulevard|ct|court|pl|place|way)$/;

interface TypedAddress {
  street: string;
  /** The towns where the street may be, the likeliest first. */
  towns: readonly Town[];
}

/**
 * Completes addresses without an outside service, from the streets and towns of a small gazetteer. Any other address is
 * taken as it was typed. The same text always gives the same point, in or near the town that it names.
 */
export class LocalPlaces implements Places {
  async getAddressImage(): Promise<Blob> {
    return (await import('./example-picture')).examplePicture();
  }

  async search(text: string, countryCode?: string): Promise<PlaceSuggestion[]> {
    const known = countryCode ? (GAZETTEER.get(countryCode) ?? []) : [...GAZETTEER.values()].flat();
    const { street, towns } = readAddress(text.trim(), known);
    return towns
      .slice(0, MOST_SUGGESTIONS)
      .flatMap((town, distance) =>
        completeStreet(street, town.country).map((line, guess) => ({ town, line, rank: distance + guess })),
      )
      .sort((a, b) => a.rank - b.rank)
      .slice(0, MOST_SUGGESTIONS)
      .map(({ town, line }) => suggest(line, town));
  }

  async placeAt(latitude: number, longitude: number): Promise<Place | null> {
    const distance = (town: Town) => Math.hypot(town.latitude - latitude, town.longitude - longitude);
    const [town] = [...GAZETTEER.values()].flat().sort((a, b) => distance(a) - distance(b));
    if (!town || distance(town) > 2 * NEAR_TOWN) return null;
    return { ...(await suggest('', town).locate()), latitude, longitude };
  }
}

function readAddress(text: string, known: readonly Town[]): TypedAddress {
  const folded = fold(text);
  const named = known
    .flatMap((town) => {
      const start = findTown(folded, town);
      return start === null ? [] : { town, start };
    })
    // Prefers "New York" to the "York" at its end.
    .sort((a, b) => b.town.name.length - a.town.name.length)[0];
  const code = postalCodeIn(text);
  if (named) {
    const postalCodes = code ? [code] : named.town.postalCodes;
    return { street: trim(text.slice(0, named.start)), towns: [{ ...named.town, postalCodes }] };
  }

  const [street = '', town = '', ...rest] = text.split(',').map(trim);
  const begun = beginningTowns(folded, known);
  if (begun) return { street: trim(text.slice(0, begun.start)), towns: begun.towns };
  const near = code ? nearPostalCode(known, code) : oneOfEachRegion(known);
  if (town) return { street, towns: [unknownTown(town, rest.join(' '), near)] };
  return { street: trim(street.replace(code ?? '', '')), towns: near };
}

/** Where the town's name begins, if nothing but region, postal code and country follow the name. */
function findTown(folded: string, { name, regionCode, region, country }: Town): number | null {
  const start = folded.lastIndexOf(fold(name));
  const before = folded.slice(0, Math.max(start, 0));
  // In "12 New York Avenue", the name is the street's.
  if (start < 0 || (start > 0 && !/[a-z].*[\s,]$/.test(before))) return null;
  const label = COUNTRY_LABELS[country] ?? englishCountryName(country);
  const further = [region, regionCode, label, englishCountryName(country), country].map(fold);
  const rest = trim(folded.slice(start + name.length)).split(/\s*,\s*|\s+(?=\S*\d)/);
  const isWhole = !/^[a-z]/.test(folded.slice(start + name.length));
  return isWhole && rest.every((part) => /^$|\d/.test(part) || further.includes(part)) ? start : null;
}

/** The towns whose name the person has begun to type, after a comma or a complete street. */
function beginningTowns(folded: string, known: readonly Town[]): { towns: Town[]; start: number } | null {
  for (const { index } of folded.matchAll(/[\s,]+(?=[a-z])/g)) {
    const before = trim(folded.slice(0, index));
    const begun = trim(folded.slice(index));
    if (begun.length < 2 || !(folded[index] === ',' || STREET_END.test(before))) continue;
    const towns = known.filter((town) => fold(town.name).startsWith(begun));
    if (towns.length) return { towns, start: index };
  }
  return null;
}

function unknownTown(name: string, rest: string, near: readonly Town[]): Town {
  const words = fold(rest).split(' ');
  const inRegion = near.filter((town) => words.includes(fold(town.regionCode)));
  const candidates = inRegion.length ? inRegion : near;
  const neighbour = candidates[Math.floor(hash(name) * candidates.length)] as Town;
  const code = postalCodeIn(rest);
  return {
    ...neighbour,
    name: capitalize(name),
    ...shift(neighbour, name, NEAR_TOWN),
    postalCodes: code ? [code] : neighbour.postalCodes,
  };
}

function oneOfEachRegion(towns: readonly Town[]): Town[] {
  return [
    ...new Map(towns.toReversed().map((town) => [town.country + town.region, town])).values(),
  ].reverse();
}

/** The nearest towns first: neighbouring postal codes begin alike. */
function nearPostalCode(towns: readonly Town[], code: string): Town[] {
  const distance = ({ postalCodes }: Town) => Math.abs(parseInt(postalCodes[0] ?? '0') - parseInt(code));
  return towns.toSorted((a, b) => distance(a) - distance(b));
}

/** The known streets that begin as typed, else the typed street. The house number stands where the country has it. */
function completeStreet(typed: string, country: string): string[] {
  const [, first, nameAfter, nameBefore, last] =
    /^(\d\S*)(?:\s+(.*))?$|^(.*?)\s+(\d\S*)$/.exec(typed) ?? ([] as undefined[]);
  const number = first ?? last;
  const name = nameAfter ?? nameBefore ?? (number ? '' : typed);
  const { names, numberLast } = streetsOf(country);
  const written = capitalize(name).replace(/\S+$/, (word) => STREET_WORDS[word.toLowerCase()] ?? word);
  const matches = names.filter((street) =>
    [name, written].some((text) => fold(street).startsWith(fold(text))),
  );
  return (matches.length ? matches : [written]).map((street) =>
    (numberLast ? [street, number] : [number, street]).filter(Boolean).join(' '),
  );
}

function suggest(street: string, town: Town): PlaceSuggestion {
  const { country, name, regionCode, region, postalCodes } = town;
  const label = COUNTRY_LABELS[country] ?? englishCountryName(country);
  const value = [street, name, ...(regionCode === region ? [] : [regionCode]), label].join(', ');
  const place: Place = {
    city: name,
    state: region,
    countryCode: country,
    countryName: englishCountryName(country),
    postalCode: postalCodes[Math.floor(hash(street) * postalCodes.length)] ?? '',
    ...shift(town, street, IN_TOWN),
  };
  return { value, display: value, street, locate: async () => place };
}

/** A point not far away, always the same for the same text. */
function shift({ latitude, longitude }: Town, text: string, distance: number) {
  const round = (degrees: number) => Number(degrees.toFixed(5));
  return {
    latitude: round(latitude + (hash(text) * 2 - 1) * distance),
    longitude: round(longitude + (hash(`${text}.`) * 2 - 1) * distance),
  };
}

/** A number from 0 up to 1 that depends on the text alone. */
function hash(text: string): number {
  let value = 0x811c9dc5;
  for (const character of fold(text)) value = Math.imul(value ^ character.charCodeAt(0), 0x01000193);
  // The last characters have reached only the low bits, so they are mixed again.
  value = Math.imul(value ^ (value >>> 15), 0x2c1b3c6d);
  return ((value ^ (value >>> 13)) >>> 0) / 2 ** 32;
}

function postalCodeIn(text: string): string | undefined {
  return /\s(\d{5})(?:-\d{4})?$/.exec(text)?.[1];
}

/** The text without accents and capitals, each character in its place. */
function fold(text: string): string {
  return text.replace(/[^\x20-\x7f]/g, (character) => character.normalize('NFD').charAt(0)).toLowerCase();
}

/** Changes only text in small letters: people who type capitals know how it is written. */
function capitalize(text: string): string {
  if (text !== text.toLowerCase()) return text;
  return text.replace(/(?<![\p{L}'’])\p{L}/gu, (letter) => letter.toUpperCase());
}

function trim(text: string): string {
  return text.replace(/^[\s,]+|[\s,]+$/g, '');
}
