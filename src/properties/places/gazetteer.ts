import data from './gazetteer.json';

export interface Town {
  country: string;
  name: string;
  /** "TX"; the whole name where short forms are not usual. */
  regionCode: string;
  region: string;
  latitude: number;
  longitude: number;
  postalCodes: string[];
}

export interface Streets {
  names: string[];
  /** Whether house numbers follow street names. */
  numberLast: boolean;
}

const REGIONS: Record<string, string> = data.regions;

/** The towns of each country, the larger ones first. Most countries have their main town only. */
export const GAZETTEER: ReadonlyMap<string, Town[]> = new Map([
  ...Object.entries(data.towns).map(readTowns),
  ...data.capitals.map(readCapital),
]);

/** The usual street names of a country. */
export function streetsOf(country: string): Streets {
  const own = data.streets.find(({ countries }) => countries.split(' ').includes(country));
  return own ?? (data.streets.at(-1) as Streets);
}

/** Reads lines such as "Austin|TX|30.27|-97.75|78701 78702". */
function readTowns([country, lines]: [string, string[]]): [string, Town[]] {
  const isCodeOfTwoParts = ['CA', 'GB', 'NL'].includes(country);
  const towns = lines.map((line) => {
    const [name = '', regionCode = '', latitude, longitude, codes = ''] = line.split('|');
    return {
      country,
      name,
      regionCode,
      region: REGIONS[regionCode] ?? regionCode,
      latitude: Number(latitude),
      longitude: Number(longitude),
      postalCodes: codes.match(isCodeOfTwoParts ? /\S+ \S+/g : /\S+/g) ?? [],
    };
  });
  return [country, towns];
}

/** Reads a line such as "AT Vienna 48.21 16.37 1010"; some countries have no postal codes. */
function readCapital(line: string): [string, Town[]] {
  const [, country = '', name = '', latitude, longitude, code] =
    /^(\w\w) (.+?) (-?[\d.]+) (-?[\d.]+)(?: (.+))?$/.exec(line) ?? [];
  const place = { latitude: Number(latitude), longitude: Number(longitude) };
  return [
    country,
    [{ country, name, regionCode: name, region: name, ...place, postalCodes: code ? [code] : [] }],
  ];
}
