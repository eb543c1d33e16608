import { weatherKind } from './weather-kind';

it.each([
  ['Light Snow Showers', 'snow'],
  ['mist and rain', 'fog'],
  ['THUNDERSTORM', 'rain'],
  ['Partly cloudy', undefined],
  [null, undefined],
])('draws the weather "%s" as %s', (conditions, kind) => {
  expect(weatherKind(conditions)).toBe(kind);
});
