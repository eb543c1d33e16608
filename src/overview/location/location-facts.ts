import type { LocationData } from '../location-data';
import type { PropertyCodes } from '../property-codes';
import type { LocationKind } from './location-kind';
import { ordinancesOf } from './ordinances';

export interface LocationFact {
  label: string;
  value: string;
}

/** What is known of a place, in the order in which it is shown. */
export function locationFacts(
  kind: LocationKind,
  location?: LocationData,
  codes?: PropertyCodes,
): LocationFact[] {
  const { weather, utility } = location?.attributes ?? {};
  const fact = (label: string, value: string | number | null | undefined | false, suffix = '') =>
    value || value === 0 ? [{ label, value: `${value}${suffix}` }] : [];
  switch (kind) {
    case 'weather': {
      const { conditions, temperature, humidity, wind, outdoor_work } = weather?.data ?? {};
      return [
        ...fact('Conditions', conditions),
        ...fact('Temperature', temperature, '°F'),
        ...fact('Humidity', humidity, '%'),
        ...fact('Wind', wind && `${wind.speed ?? 0} mph ${wind.direction ?? ''}`.trim()),
        ...fact('Outdoor Work', titleCase(outdoor_work?.rating)),
      ];
    }
    case 'trash': {
      const { provider, pickup_day } = utility?.data?.trash ?? {};
      return [...fact('Pickup Day', pickup_day), ...fact('Provider', provider)];
    }
    case 'utilities': {
      const { electric, water, gas, internet } = utility?.data ?? {};
      return [
        ...fact('Electric', electric?.provider),
        ...fact('Electric Rate', electric?.rates?.avg_rate_per_kwh, '/kWh'),
        ...fact('Water', water?.provider),
        ...fact('Water Rate', water?.rates?.avg_rate),
        ...fact('Gas', gas?.provider),
        ...(internet ?? []).flatMap(({ provider, max_speed }) =>
          fact('Internet', [provider, max_speed].filter(Boolean).join(' · ')),
        ),
      ];
    }
    case 'ordinances':
      return ordinancesOf(codes, location).map(({ category, summary }) => ({
        label: category,
        value: summary,
      }));
    case 'pests':
      return [];
  }
}

function titleCase(text = ''): string {
  return text
    .toLowerCase()
    .replace(/(^|[ _])(\w)/g, (_, before, letter: string) => (before ? ' ' : '') + letter.toUpperCase());
}
