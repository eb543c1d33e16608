import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  ViewEncapsulation,
} from '@angular/core';
import type { MapOptions, Marker } from 'maplibre-gl';
import { type LiveMap, MapComponent, MAX_ZOOM } from '~/core/map/map-component';
import { DynamicComponentService } from '~/core/window/dynamic-component-service';
import type { ActivityTimeline } from '~/models/activity-timeline';
import { MAP_POPUP_OPTIONS, MapPopupComponent } from '~/ui-kit/elements/map-popup/map-popup-component';
import { type MapMark, type MappedProperty, marksOf, northOf, type Point } from '../map/map-marks';
import { markerElement, pictureOfMap } from '../map/map-picture';

/** The view of a map without any mark. */
const FIRST_VIEW = { center: [-74.006, 40.7128] as Point, zoom: 12 };
const LOAD_WAIT_MS = 5000;
const IDLE_WAIT_MS = 2000;

/**
 * Shows a job's property, and where its pros were when they reported. The map is 300 px high and framed like a card.
 *
 *     <app-job-map [property]="job.address" [timelines]="job.activity_timelines" />
 */
@Component({
  selector: 'app-job-map',
  imports: [MapComponent],
  // The map starts slowly, so the page around it is drawn first.
  template: `
    @defer (on timer(50ms)) {
      <vesk-map [options]="options()" (ready)="begin($event)" (failed)="begin(null)" />
    }
  `,
  styleUrl: './job-map-component.scss',
  encapsulation: ViewEncapsulation.None,
  // Provided here, so that only this map's popups end with it.
  providers: [DynamicComponentService],
})
export class JobMapComponent {
  private readonly popups = inject(DynamicComponentService);

  readonly property = input.required<MappedProperty | null | undefined>();
  readonly timelines = input.required<readonly ActivityTimeline[] | null | undefined>();
  readonly maxZoom = input(16);
  /** Emits if the map, or a part of it, could not be loaded. */
  readonly failed = output();

  private readonly live = signal<LiveMap | null>(null);
  // Compared by value, so that the map doesn't move when the job is read again.
  private readonly marks = computed(() => marksOf(this.property(), this.timelines()), {
    equal: (a, b) => JSON.stringify(a) === JSON.stringify(b),
  });
  protected readonly options = computed<Partial<MapOptions>>(() => ({
    ...FIRST_VIEW,
    center: this.marks().at(-1)?.point ?? FIRST_VIEW.center,
    maxZoom: Math.min(this.maxZoom(), MAX_ZOOM),
    canvasContextAttributes: { preserveDrawingBuffer: true },
  }));
  private isIdle = false;
  private settle = (): void => undefined;
  private readonly settled = new Promise<void>((resolve) => (this.settle = resolve));

  constructor() {
    effect((onCleanup) => {
      const [live, marks] = [this.live(), this.marks()];
      if (!live) return;
      const markers = untracked(() => this.show(live, marks));
      onCleanup(() => {
        markers.forEach((marker) => marker.remove());
        this.popups.destroyAll();
      });
    });
    inject(DestroyRef).onDestroy(() => this.settle());
  }

  /**
   * The map as a PNG data URL, once it is drawn or its time is up. Null if there is no map. Rejects if its pixels
   * cannot be read.
   */
  async picture(): Promise<string | null> {
    await within(LOAD_WAIT_MS, this.settled);
    const map = this.live()?.map;
    if (!map) return null;
    if (!this.isIdle) await within(IDLE_WAIT_MS, map.once('idle'));
    return pictureOfMap(map);
  }

  protected begin(live: LiveMap | null): void {
    this.live.set(live);
    if (!live) {
      this.failed.emit();
      return this.settle();
    }
    live.map.on('error', () => this.failed.emit());
    live.map.on('render', () => (this.isIdle = false));
    live.map.on('idle', () => (this.isIdle = true));
    void live.map.once('load', () => this.settle());
  }

  private show(live: LiveMap, marks: readonly MapMark[]): Marker[] {
    const bounds = new live.library.LngLatBounds();
    marks.forEach(({ point }) => bounds.extend(point));
    if (marks.length) live.map.fitBounds(bounds, { padding: 50, duration: 0 });
    return marks.map((mark) => this.addMarker(live, mark));
  }

  private addMarker({ map, library }: LiveMap, { point, mapIcon, image, header }: MapMark): Marker {
    const popup = new library.Popup(MAP_POPUP_OPTIONS);
    const content = this.popups.injectComponent(MapPopupComponent, (component) => {
      component.setInput('data', { image, header });
      component.instance.closed.subscribe(() => popup.remove());
    });
    popup.setDOMContent(content).on('open', () => map.flyTo({ center: northOf(point, map.getZoom()) }));
    const element = markerElement(mapIcon, header);
    return new library.Marker({ element }).setLngLat(point).setPopup(popup).addTo(map);
  }
}

function within(ms: number, work: unknown): Promise<unknown> {
  return Promise.race([work, new Promise((resolve) => setTimeout(resolve, ms))]);
}
