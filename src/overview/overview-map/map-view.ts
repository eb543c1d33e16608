import type { CameraOptions, Map as LibraryMap, PaddingOptions } from 'maplibre-gl';
import { highlightBuilding } from '~/core/map/buildings';
import { type Covered, MAX_ZOOM } from '~/core/map/map-component';
import type { Position } from './placed-property';

const BEARING = -10;
/** A whole country is seen from above, a town from the side. */
const pitchAt = (zoom: number) => Math.min(45, Math.max(15, zoom * 10 - 15));
/** A tilted view has to be further away than a flat one: its near edge is larger. */
const TILT_ROOM = 0.3;
/** Between the outermost properties and the edge of the map: their names need room. */
const MARGIN = { top: 50, right: 90, bottom: 40, left: 50 };
const FLIGHT = 1500;

/** Before there is anything to show: the country, from far above. */
export const START = { center: [-98, 38] as [number, number], zoom: 3, pitch: pitchAt(3), bearing: BEARING };

/** Where nothing tells a better place. */
export const DEFAULT_CENTER: Position = [-118.2437, 34.0522];

/** Where the map of the Overview looks. */
export class MapView {
  constructor(
    private readonly map: LibraryMap,
    private readonly covered: () => Covered,
  ) {}

  /** `minZoom` is for what would still lie together in the whole view. */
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

  /** Flies to a property, lights up its building and keeps the zoom near it. Returns how to end that. */
  showOne([longitude, latitude]: Position): () => void {
    const { map, closest } = this;
    let putOut: (() => void) | undefined;
    const light = () => (putOut = highlightBuilding(map, [longitude, latitude]));
    // Not before the map is that close: it would jump there.
    const limit = () =>
      map.getZoom() >= closest - 2 && map.getMinZoom() < closest - 2 && map.setMinZoom(closest - 2);
    map.setMaxZoom(Math.min(closest + 3, MAX_ZOOM));
    map.on('moveend', limit);
    this.flyToOne([longitude, latitude]);
    // Arrived, and the buildings there are drawn.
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

  /** Around a place of which nothing more is known. */
  showAround([longitude, latitude]: Position): void {
    this.fly({ center: [longitude, latitude], zoom: 10 });
  }

  /** Where a single property is seen among its neighbours. */
  private get closest(): number {
    return Math.min(this.map.getContainer().clientWidth > 710 ? 18 : 17, MAX_ZOOM - 2);
  }

  /** The map's events say `isFlight` meanwhile, to tell it from the person's own zooming. */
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
