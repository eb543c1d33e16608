export type WeatherKind = 'fog' | 'snow' | 'rain';

/** The first match decides: "light snow showers" are snow. */
const WORDS: [WeatherKind, RegExp][] = [
  ['fog', /fog|mist/i],
  ['snow', /snow|blizzard|ice pellets/i],
  ['rain', /rain|drizzle|shower|sleet|thunder|storm/i],
];

/** The weather to draw over a place, by the words of the weather service. */
export function weatherKind(conditions: string | null): WeatherKind | undefined {
  return WORDS.find(([, words]) => words.test(conditions ?? ''))?.[0];
}
