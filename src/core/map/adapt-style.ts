import type { LayerSpecification, StyleSpecification } from 'maplibre-gl';
import { buildingsLayer } from './buildings';
import type { MapColors } from './map-colors';

/** Begins the names of sources and layers that the page has added. They stay when the look changes. */
export const OWN = 'own-';

/** Adapts a style to this application: names in the display language, buildings with their height. */
export function adaptStyle(
  style: StyleSpecification,
  language: string,
  colors: MapColors,
  previous?: StyleSpecification,
): StyleSpecification {
  const layers = style.layers.map((layer) => withNamesIn(language, layer));
  const buildings = buildingsLayer(layers, colors);
  if (buildings) {
    // The buildings lie below the names.
    const firstNames = layers.findIndex(showsText);
    layers.splice(firstNames < 0 ? layers.length : firstNames, 0, buildings);
  }
  const ownSources = Object.entries(previous?.sources ?? {}).filter(([id]) => id.startsWith(OWN));
  const ownLayers = previous?.layers.filter(({ id }) => id.startsWith(OWN)) ?? [];
  return {
    ...style,
    sources: { ...style.sources, ...Object.fromEntries(ownSources) },
    layers: [...layers, ...ownLayers],
  };
}

/** Replaces the English names of a style. Its other texts stay, such as house and road numbers. */
function withNamesIn(language: string, layer: LayerSpecification): LayerSpecification {
  if (language === 'en' || layer.type !== 'symbol' || !layer.layout) return layer;
  const text = layer.layout['text-field'];
  if (!/\bname/.test(JSON.stringify(text ?? ''))) return layer;
  const names = [`name:${language}`, `name_${language}`, 'name'].map((name) => ['get', name]);
  return {
    ...layer,
    layout: { ...layer.layout, 'text-field': ['coalesce', ...names] },
  } as LayerSpecification;
}

function showsText(layer: LayerSpecification): boolean {
  return layer.type === 'symbol' && !!layer.layout?.['text-field'];
}
