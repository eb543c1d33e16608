import type { LocationData } from '../location-data';
import { locationFacts } from './location-facts';
import type { LocationKind } from './location-kind';

it.each<[LocationKind, LocationData['attributes'], string[]]>([
  [
    'weather',
    {
      weather: {
        data: { temperature: 0, wind: { speed: 4, direction: 'NW' }, outdoor_work: { rating: 'VERY good' } },
      },
    },
    ['Conditions N/A', 'Temperature 0°F', 'Wind 4 mph NW', 'Outdoor Work Very Good'],
  ],
  [
    'utilities',
    {
      utility: {
        data: { electric: { rates: { avg_rate_per_kwh: 0.12 } }, internet: [{ provider: 'Fiber One' }] },
      },
    },
    ['Electric', 'Provider N/A', 'Avg Rate 0.12/kWh', 'Internet', 'Fiber One Available'],
  ],
  ['utilities', { utility: { data: { internet: [] } } }, []],
  [
    'trash',
    { utility: { data: { trash: { pickup_day: 'Monday' } } } },
    ['Provider N/A', 'Pickup Day Monday'],
  ],
  ['ordinances', { ordinances: { data: { noise: {} } } }, ['Noise', 'Noise regulations apply']],
])('shows the facts about %s in %j', (kind, attributes, lines) => {
  const shown = locationFacts(kind, { attributes }).flatMap(({ title, text, rows = [] }) => [
    title,
    text,
    ...rows.map(({ label, value }) => `${label} ${value}`),
  ]);
  expect(shown.filter(Boolean)).toEqual(lines);
});
