import type { LayerSpecification, StyleSpecification } from 'maplibre-gl';
import { adaptStyle } from './adapt-style';
import type { MapColors } from './map-colors';

const names = (id: string, field: unknown) =>
  ({ id, type: 'symbol', source: 's', layout: { 'text-field': field } }) as LayerSpecification;
const buildings: LayerSpecification = { id: 'b', type: 'fill', source: 's', 'source-layer': 'building' };
const style = (...layers: LayerSpecification[]): StyleSpecification => ({ version: 8, sources: {}, layers });
const adapt = (next: StyleSpecification, language = 'en', previous?: StyleSpecification) =>
  adaptStyle(next, language, { accent: '#000', building: '#fff' } as MapColors, previous);

it('shows names, and nothing else, in the display language', () => {
  const { layers } = adapt(style(names('towns', '{name}'), names('houses', ['get', 'housenumber'])), 'es');
  expect(layers.map((layer) => (layer as { layout: object }).layout)).toEqual([
    { 'text-field': ['coalesce', ['get', 'name:es'], ['get', 'name_es'], ['get', 'name']] },
    { 'text-field': ['get', 'housenumber'] },
  ]);
});

it('raises the buildings below the names, unless the style does so itself', () => {
  const ids = (...layers: LayerSpecification[]) => adapt(style(...layers)).layers.map(({ id }) => id);
  const raised: LayerSpecification = { id: 'r', type: 'fill-extrusion', source: 's' };
  expect(ids(buildings, names('towns', '{name}'))).toEqual(['b', 'buildings-3d', 'towns']);
  expect(ids(buildings, raised)).toEqual(['b', 'r']);
});

it('keeps what the page has put on the map', () => {
  const own: LayerSpecification = { id: 'own-route', type: 'line', source: 'own-route' };
  const source = { type: 'geojson', data: '' } as const;
  const previous = { ...style(buildings, own), sources: { s: source, 'own-route': source } };
  expect(adapt(style(), 'en', previous)).toMatchObject({ sources: { 'own-route': source }, layers: [own] });
});
