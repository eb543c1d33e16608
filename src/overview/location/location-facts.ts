import { titleCase } from '~/core/format/title-case';
import { translate } from '~/core/translation/translation-service';
import type { LocationData, Utilities, Weather } from '../location-data';
import type { PropertyCodes } from '../property-codes';
import type { LocationKind } from './location-kind';
import { ordinancesOf } from './ordinances';

interface Row {
  label: string;
  value: string;
}

/** Rows, or a text under its title. */
export interface FactSection {
  title?: string;
  icon?: string;
  rows?: Row[];
  text?: string;
}

/** What is known of a place, in the order in which it is shown. */
export function locationFacts(
  kind: LocationKind,
  location?: LocationData,
  codes?: PropertyCodes,
): FactSection[] {
  const { weather, utility } = location?.attributes ?? {};
  switch (kind) {
    case 'weather':
      return weather?.data ? [{ rows: weatherRows(weather.data) }] : [];
    case 'trash': {
      const trash = utility?.data?.trash;
      return trash ? [{ rows: [providerRow(trash), ...row('Pickup Day', trash.pickup_day)] }] : [];
    }
    case 'utilities':
      return utilitySections(utility?.data ?? {});
    case 'ordinances':
      return ordinancesOf(codes, location).map(({ category, icon, summary }) => ({
        title: category,
        icon,
        text: summary,
      }));
    case 'pests':
      return [];
  }
}

function weatherRows({ conditions, temperature, humidity, wind, outdoor_work }: Weather): Row[] {
  return [
    { label: 'Conditions', value: conditions || translate('N/A') },
    ...row('Temperature', temperature, '°F'),
    ...row('Humidity', humidity, '%'),
    ...row('Wind', wind && `${wind.speed ?? 0} mph ${wind.direction ?? ''}`.trim()),
    ...row('Outdoor Work', titleCase(outdoor_work?.rating ?? '')),
  ];
}

function utilitySections({ electric, water, internet }: Utilities): FactSection[] {
  const sections: FactSection[] = [];
  if (electric) {
    const rate = row('Avg Rate', electric.rates?.avg_rate_per_kwh, '/kWh');
    sections.push({ title: 'Electric', icon: 'flash', rows: [providerRow(electric), ...rate] });
  }
  if (water) {
    const rate = row('Avg Rate', water.rates?.avg_rate);
    sections.push({ title: 'Water', icon: 'water', rows: [providerRow(water), ...rate] });
  }
  if (internet?.length) {
    const rows = internet.flatMap(({ provider, max_speed }) =>
      row(provider || 'N/A', max_speed || translate('Available')),
    );
    sections.push({ title: 'Internet', icon: 'wifi', rows });
  }
  return sections;
}

function providerRow({ provider }: { provider?: string }): Row {
  return { label: 'Provider', value: provider || translate('N/A') };
}

function row(label: string, value: string | number | undefined, suffix = ''): Row[] {
  return value || value === 0 ? [{ label, value: `${value}${suffix}` }] : [];
}
