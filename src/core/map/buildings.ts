import type { Polygon } from 'geojson';
import type {
  ExpressionSpecification,
  FillExtrusionLayerSpecification,
  LayerSpecification,
  LngLatLike,
  Map as LibraryMap,
  MapGeoJSONFeature,
  PointLike,
} from 'maplibre-gl';
import type { MapColors } from './map-colors';

const LAYER = 'buildings-3d';
/** How far from an address its house may be, in px: addresses often lie on the street. */
const REACH = 100;

/** The layer that draws a style's buildings with their height; null if the style has none or does this itself. */
export function buildingsLayer(
  layers: readonly LayerSpecification[],
  colors: MapColors,
): FillExtrusionLayerSpecification | null {
  const flat = layers.find((layer) => 'source-layer' in layer && layer['source-layer'] === 'building');
  if (!flat || !('source' in flat) || layers.some(({ type }) => type === 'fill-extrusion')) return null;
  const rising = (height: string): ExpressionSpecification => [
    'interpolate',
    ['linear'],
    ['zoom'],
    15,
    0,
    15.05,
    ['coalesce', ['get', `render_${height}`], ['get', height], 0],
  ];
  return {
    id: LAYER,
    type: 'fill-extrusion',
    source: flat.source,
    'source-layer': 'building',
    minzoom: 15,
    paint: {
      'fill-extrusion-color': [
        'case',
        ['boolean', ['feature-state', 'selected'], false],
        colors.accent,
        colors.building,
      ],
      'fill-extrusion-height': rising('height'),
      'fill-extrusion-base': rising('min_height'),
      'fill-extrusion-opacity': 0.6,
    },
  };
}

/** Highlights the building at a position, if the map has drawn it. Call the result to end this. */
export function highlightBuilding(map: LibraryMap, at: LngLatLike): () => void {
  if (!map.getLayer(LAYER)) return () => undefined;
  const light = (building: MapGeoJSONFeature, selected: boolean) => {
    const { source, sourceLayer, id } = building;
    // A new style may lack the source.
    if (map.getSource(source)) map.setFeatureState({ source, sourceLayer, id }, { selected });
  };
  const buildings = buildingsAt(map, at).filter(({ id }) => id !== undefined);
  buildings.forEach((building) => light(building, true));
  return () => buildings.forEach((building) => light(building, false));
}

function buildingsAt(map: LibraryMap, at: LngLatLike): MapGeoJSONFeature[] {
  const point = map.project(at);
  const layers = [LAYER];
  const here = map.queryRenderedFeatures(point, { layers });
  if (here.length) return here;
  const around: [PointLike, PointLike] = [
    [point.x - REACH, point.y - REACH],
    [point.x + REACH, point.y + REACH],
  ];
  const distances = map
    .queryRenderedFeatures(around, { layers })
    .flatMap((building) =>
      building.geometry.type === 'Polygon'
        ? [{ building, distance: map.project(centreOf(building.geometry)).dist(point) }]
        : [],
    );
  const [nearest] = distances.sort((a, b) => a.distance - b.distance);
  return nearest ? [nearest.building] : [];
}

function centreOf({ coordinates: [outline = []] }: Polygon): [number, number] {
  const mean = (axis: 0 | 1) =>
    outline.reduce((sum, position) => sum + (position[axis] ?? 0), 0) / outline.length;
  return [mean(0), mean(1)];
}
