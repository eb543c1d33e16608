import { Supercluster } from '@maplibre/geojson-vt';
import type { Feature, Point } from 'geojson';
import { type PlacedProperty, type Position, positionOf } from './placed-property';

/** One thing on the map: a property, or several that would lie on one another. */
export interface MapMark {
  key: string;
  at: Position;
  properties: PlacedProperty[];
  /** The zoom from which a group falls apart; null for a single property and for homes that share one roof. */
  opensAt: number | null;
}

const RADIUS = 40;
/** Two neighbours do not form a group: their names tell them apart. */
const MIN_GROUP = 3;
/** Properties that lie together at this zoom are one building, and stay a group at any zoom. */
const SAME_ROOF_ZOOM = 19;

/** Gathers properties into groups, so that a large portfolio never draws more than can be seen. */
export class PropertyGroups {
  private readonly index = new Supercluster({
    radius: RADIUS,
    minPoints: MIN_GROUP,
    maxZoom: SAME_ROOF_ZOOM,
  });

  /** Keeps the groups, which are needed many times a second while the map moves. */
  private readonly known = new Map<number, MapMark>();

  constructor(private readonly properties: readonly PlacedProperty[]) {
    this.index.load(
      properties.map(({ longitude, latitude }, index) => ({
        type: 'Feature',
        geometry: { type: 'Point', coordinates: [longitude, latitude] },
        properties: { index },
      })),
    );
  }

  within(bounds: [west: number, south: number, east: number, north: number], zoom: number): MapMark[] {
    // Rounds up a little: a flight to zoom 7 may end at 6.9999.
    return this.index
      .getClusters(bounds, Math.floor(zoom + 0.001))
      .map((feature) => this.groupOf(feature) ?? PropertyGroups.single(this.propertyOf(feature)));
  }

  /** The mark of one property, whatever lies around it. */
  static single(property: PlacedProperty): MapMark {
    return {
      key: `property ${property.id}`,
      at: positionOf(property),
      properties: [property],
      opensAt: null,
    };
  }

  private groupOf({ geometry, properties }: Feature<Point>): MapMark | undefined {
    const id = properties?.['cluster_id'] as number | undefined;
    if (id === undefined) return undefined;
    const known = this.known.get(id);
    if (known) return known;
    const opensAt = this.index.getClusterExpansionZoom(id);
    const group: MapMark = {
      key: `group ${id}`,
      at: geometry.coordinates as [number, number],
      properties: this.index.getLeaves(id, Infinity).map((leaf) => this.propertyOf(leaf)),
      opensAt: opensAt > SAME_ROOF_ZOOM ? null : opensAt,
    };
    this.known.set(id, group);
    return group;
  }

  private propertyOf({ properties }: Feature<Point>): PlacedProperty {
    return this.properties[(properties as { index: number }).index] as PlacedProperty;
  }
}
