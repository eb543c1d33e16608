import type { CameraOptions, Map as LibraryMap, PaddingOptions } from 'maplibre-gl';
import { highlightBuilding } from '~/core/map/buildings';
import { type Covered, MAX_ZOOM } from '~/core/map/map-component';
import type { Position } from './placed-property';

const BEARING = -10;
/** Tilts the view: a whole country is seen from above, a town from the side. */
const pitchAt = (zoom: number) => Math.min(45, Math.max(15, zoom * 10 - 15));
/** A tilted view has to be further away than a flat one: its near edge is larger. */
const TILT_ROOM = 0.3;
/** The room between the outermost properties and the edge of the map, for their names. */
const MARGIN = { top: 50, right: 90, bottom: 40, left: 50 };
const FLIGHT = 1500;

/** The view before there is anything to show: the country, from far above. */
export const START = { center: [-98, 38] as [number, number], zoom: 3, pitch: pitchAt(3), bearing: BEARING };

/** Shown if no better place is known. */
export const DEFAULT_CENTER: Position = [-118.2437, 34.0522];

/** Moves the view of the Overview's map. */
export class MapView {
  constructor(
    private readonly map: LibraryMap,
    private readonly covered: () => Covered,
  ) {}

  /** `minZoom` brings the map closer if the positions would still lie together. */
  showAll(positions: readonly Position[], minZoom = 0): void {
    const longitudes = positions.map(([longitude]) => longitude);
    const latitudes = positions.map(([, latitude]) => latitude);
    const camera = this.map.cameraForBounds(
      [Math.min(...longitudes), Math.min(...latitudes), Math.max(...longitudes), Math.max(...latitudes)],
      {
        padding: this.padding(),
        absolutePadding: true,
        bearing: BEARING,
        maxZoom: this.closest + TILT_ROOM,
      },
    );
    if (camera) this.fly({ ...camera, zoom: Math.max(minZoom, (camera.zoom ?? 0) - TILT_ROOM) });
  }

  /** Flies to a property, lights up its building and keeps the zoom near it until the returned function is called. */
  showOne([longitude, latitude]: Position): () => void {
    const { map, closest } = this;
    let putOut: (() => void) | undefined;
    const light = () => (putOut = highlightBuilding(map, [longitude, latitude]));
    // Sets the limit only once the map is close enough: otherwise the map would jump to the limit.
    const limit = () =>
      map.getZoom() >= closest - 2 && map.getMinZoom() < closest - 2 && map.setMinZoom(closest - 2);
    map.setMaxZoom(Math.min(closest + 3, MAX_ZOOM));
    map.on('moveend', limit);
    this.flyToOne([longitude, latitude]);
    // Waits until the map has arrived and the buildings are drawn.
    void map.once('idle', light);
    return () => {
      map.off('idle', light);
      map.off('moveend', limit);
      map.setMinZoom(null).setMaxZoom(MAX_ZOOM);
      putOut?.();
    };
  }

  flyToOne([longitude, latitude]: Position): void {
    this.fly({ center: [longitude, latitude], zoom: this.closest });
  }

  /** Shows a place of which nothing more is known. */
  showAround([longitude, latitude]: Position): void {
    this.fly({ center: [longitude, latitude], zoom: 10 });
  }

  /** The zoom at which a single property is seen among its neighbours. */
  private get closest(): number {
    return Math.min(this.map.getContainer().clientWidth > 710 ? 18 : 17, MAX_ZOOM - 2);
  }

  /** Marks the map's events with `isFlight`, so that a flight does not count as the person's own zooming. */
  private fly(camera: CameraOptions & { zoom: number }): void {
    const pitch = pitchAt(camera.zoom);
    this.map.flyTo(
      { ...camera, pitch, bearing: BEARING, padding: this.padding(), duration: FLIGHT },
      { isFlight: true },
    );
  }

  private padding(): PaddingOptions {
    const { top = 0, right = 0, bottom = 0, left = 0 } = this.covered();
    return {
      top: top + MARGIN.top,
      right: right + MARGIN.right,
      bottom: bottom + MARGIN.bottom,
      left: left + MARGIN.left,
    };
  }
}
