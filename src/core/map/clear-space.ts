import type { GeoJSONSource, Map as LibraryMap } from 'maplibre-gl';
import { OWN } from './adapt-style';

/** A piece of the screen, beside or around a position of the map. Sizes in px. */
export interface Space {
  at: readonly [longitude: number, latitude: number];
  width: number;
  height: number;
  /** Which side of the piece lies at the position. */
  anchor: 'left' | 'right' | 'center';
}

const NAME = `${OWN}clear-space`;

/**
 * Keeps the map's own names away from what the page puts over the map: invisible pictures take up the room. Call this
 * when `spaces` change, and once the map is `idle`: before that, the map may not accept them.
 */
export function keepClear(map: LibraryMap, spaces: readonly Space[]): void {
  const data = {
    type: 'FeatureCollection' as const,
    features: spaces.map(({ at, width, height, anchor }) => ({
      type: 'Feature' as const,
      geometry: { type: 'Point' as const, coordinates: [...at] },
      properties: { picture: `${NAME} ${Math.ceil(width / 8) * 8} ${height}`, anchor },
    })),
  };
  const source = map.getSource<GeoJSONSource>(NAME);
  if (source) {
    // Passes on real changes only: with any data, the map draws itself anew and becomes `idle` again.
    const isNew = JSON.stringify(map.getStyle().sources[NAME]) !== JSON.stringify({ type: 'geojson', data });
    if (isNew) void source.setData(data);
    return;
  }
  if (!map.isStyleLoaded()) return;
  map.setMissingStyleImageResolver((id) => {
    const [name, width, height] = id.split(' ');
    if (name !== NAME) return;
    const size = { width: Number(width), height: Number(height) };
    map.addImage(id, { ...size, data: new Uint8Array(size.width * size.height * 4) });
  });
  map.addSource(NAME, { type: 'geojson', data });
  // On top: the topmost layer chooses its places first.
  map.addLayer({
    id: NAME,
    type: 'symbol',
    source: NAME,
    layout: {
      'icon-image': ['get', 'picture'],
      'icon-anchor': ['get', 'anchor'],
      'icon-allow-overlap': true,
      'icon-padding': 12,
    },
  });
}
