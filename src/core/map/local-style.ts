import type { StyleSpecification } from 'maplibre-gl';
import type { MapColors } from './map-colors';

/** The closest zoom. Any closer, this map would be an empty sheet. */
export const LOCAL_MAX_ZOOM = 13;

// Not translated: names of fonts.
const FONT = ['Inter Variable Medium', 'Inter Variable'];
const SOURCE = 'atlas';

/**
 * The map of a deployment without a map service: coasts, waters, borders and towns, cut into tiles by the build.
 * The layers are the same in both looks, so that a change of the look only changes colours.
 */
export function localStyle(colors: MapColors, isGlobe: boolean): StyleSpecification {
  return {
    version: 8,
    // Draws a globe only from far off: close by, nobody sees the difference. Without graphics hardware, the map is
    // always flat: a globe takes five times as long.
    projection: {
      type: isGlobe
        ? ['interpolate', ['linear'], ['zoom'], 3, 'vertical-perspective', 4, 'mercator']
        : 'mercator',
    },
    sky: {
      'sky-color': colors.sky,
      'horizon-color': colors.sky,
      'fog-color': colors.sky,
      'atmosphere-blend': ['interpolate', ['linear'], ['zoom'], 2, 0.6, 4, 0],
    },
    sources: {
      [SOURCE]: {
        type: 'vector',
        tiles: [`${new URL('assets/map/tiles/', document.baseURI).href}{z}/{x}/{y}.pbf`],
        maxzoom: 5,
        attribution: '<a href="https://www.geonames.org" target="_blank" rel="noopener">GeoNames</a>',
      },
    },
    layers: [
      { id: 'water', type: 'background', paint: { 'background-color': colors.water } },
      {
        id: 'shallows',
        type: 'line',
        minzoom: 5,
        source: SOURCE,
        'source-layer': 'coasts',
        layout: { 'line-join': 'round', 'line-cap': 'round' },
        paint: {
          'line-color': colors.coast,
          'line-width': ['interpolate', ['exponential', 1.6], ['zoom'], 2, 3, 6, 14, 12, 90],
          'line-blur': ['interpolate', ['exponential', 1.6], ['zoom'], 2, 3, 6, 14, 12, 90],
          'line-opacity': 0.5,
        },
      },
      {
        id: 'land',
        type: 'fill',
        source: SOURCE,
        'source-layer': 'land',
        // Needs no smooth edges: the coasts cover them.
        paint: { 'fill-color': colors.land, 'fill-antialias': false },
      },
      {
        id: 'towns',
        type: 'circle',
        source: SOURCE,
        'source-layer': 'places',
        paint: {
          'circle-color': colors.town,
          'circle-blur': 1,
          'circle-pitch-alignment': 'map',
          // About as wide as the town, by the square root of its population.
          'circle-radius': [
            'interpolate',
            ['exponential', 2],
            ['zoom'],
            3,
            ['*', 0.012, ['sqrt', ['get', 'people']]],
            13,
            ['*', 3, ['sqrt', ['get', 'people']]],
          ],
          'circle-opacity': ['interpolate', ['linear'], ['zoom'], 5, 1, 9, 0.4, 11, 0.15],
        },
      },
      {
        id: 'lakes',
        type: 'fill',
        source: SOURCE,
        'source-layer': 'lakes',
        paint: { 'fill-color': colors.water },
      },
      {
        id: 'rivers',
        type: 'line',
        source: SOURCE,
        'source-layer': 'rivers',
        paint: {
          'line-color': colors.water,
          'line-width': ['interpolate', ['exponential', 1.5], ['zoom'], 3, 0.5, 8, 2, 13, 8],
        },
      },
      {
        id: 'coasts',
        type: 'line',
        source: SOURCE,
        'source-layer': 'coasts',
        paint: { 'line-color': colors.coast, 'line-width': 1 },
      },
      {
        id: 'counties',
        type: 'line',
        source: SOURCE,
        'source-layer': 'counties',
        minzoom: 6,
        paint: { 'line-color': colors.border, 'line-width': 0.6, 'line-opacity': 0.6 },
      },
      {
        id: 'states',
        type: 'line',
        source: SOURCE,
        'source-layer': 'states',
        minzoom: 2,
        paint: { 'line-color': colors.border, 'line-width': 1 },
      },
      {
        id: 'countries',
        type: 'line',
        source: SOURCE,
        'source-layer': 'countries',
        paint: { 'line-color': colors.border, 'line-width': 1.2 },
      },
      {
        id: 'place-names',
        type: 'symbol',
        source: SOURCE,
        'source-layer': 'places',
        // Shows only the large towns from far off.
        filter: [
          '>=',
          ['get', 'people'],
          [
            'interpolate',
            ['exponential', 0.5],
            ['zoom'],
            3,
            1_500_000,
            5,
            400_000,
            7,
            80_000,
            9,
            10_000,
            10,
            0,
          ],
        ],
        layout: {
          'text-field': ['get', 'name'],
          'text-font': FONT,
          'text-size': ['interpolate', ['linear'], ['get', 'people'], 5_000, 11, 1_000_000, 14],
          'text-max-width': 8,
          'text-padding': 5,
          'symbol-sort-key': ['-', ['get', 'people']],
        },
        paint: {
          'text-color': colors.text,
          'text-halo-color': colors.land,
          'text-halo-width': 1,
          'text-halo-blur': 1,
        },
      },
      {
        id: 'area-names',
        type: 'symbol',
        source: SOURCE,
        'source-layer': 'names',
        minzoom: 2,
        maxzoom: 7,
        // Leaves out the name of the United States: the names of the states are enough.
        // Not translated: the name in the map's data.
        filter: ['!=', ['get', 'name'], 'United States of America'],
        layout: {
          'text-field': ['get', 'name'],
          'text-transform': 'uppercase',
          'text-font': FONT,
          'text-size': ['match', ['get', 'kind'], 'country', 13, 11],
          'text-letter-spacing': 0.16,
          'text-max-width': 8,
          'text-padding': 5,
        },
        paint: {
          'text-color': colors.text,
          'text-opacity': 0.55,
          'text-halo-color': colors.land,
          'text-halo-width': 1,
        },
      },
    ],
  };
}
