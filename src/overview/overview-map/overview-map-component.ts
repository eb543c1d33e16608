import {
  afterNextRender,
  Component,
  computed,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { Map as LibraryMap } from 'maplibre-gl';
import { loadMapLibrary } from '~/core/map/map-library';
import type { MapProperty } from './map-property';

/** How much of each side of the map lies under something else, in px. */
export interface Covered {
  top?: number;
  right?: number;
  bottom?: number;
  left?: number;
}

/**
 * The account's properties on a map that fills its place. Choosing one is the page's business: the map tells which
 * one was pressed and flies to the one that is `selectedId`, or shows all when there is none.
 */
@Component({
  selector: 'app-overview-map',
  template: `<div #canvas class="canvas"></div>`,
  styles: `
    :host {
      position: relative;
      display: block;
      height: 100%;
    }
    .canvas {
      position: absolute;
      inset: 0;
    }
  `,
})
export class OverviewMapComponent {
  private readonly destroyRef = inject(DestroyRef);

  readonly properties = input.required<MapProperty[]>();
  /** Of all properties: null. */
  readonly selectedId = input<number | null>(null);
  readonly covered = input<Covered>({});
  /** The weather at the selected property in words, as the location data have it. */
  readonly weather = input<string | null>(null);
  readonly selected = output<number>();

  private readonly canvas = viewChild.required<ElementRef<HTMLElement>>('canvas');
  private readonly map = signal<LibraryMap | null>(null);
  private readonly placed = computed(() =>
    this.properties().flatMap(({ latitude, longitude, ...property }) =>
      latitude === null || longitude === null ? [] : [{ ...property, at: [longitude, latitude] as const }],
    ),
  );

  constructor() {
    afterNextRender(() => void this.create());
    effect((onCleanup) => {
      const map = this.map();
      const placed = this.placed();
      if (!map) return;
      void loadMapLibrary().then(({ Marker }) => {
        const markers = placed.map(({ id, name, at }) => {
          const element = document.createElement('button');
          element.textContent = name;
          element.onclick = () => this.selected.emit(id);
          return new Marker({ element }).setLngLat([...at]).addTo(map);
        });
        onCleanup(() => markers.forEach((marker) => marker.remove()));
      });
    });
  }

  showAll(): void {
    const [first, ...others] = this.placed();
    if (!first) return;
    const west = Math.min(first.at[0], ...others.map(({ at }) => at[0]));
    const east = Math.max(first.at[0], ...others.map(({ at }) => at[0]));
    const south = Math.min(first.at[1], ...others.map(({ at }) => at[1]));
    const north = Math.max(first.at[1], ...others.map(({ at }) => at[1]));
    this.map()?.fitBounds([west, south, east, north], { padding: 50, maxZoom: 11 });
  }

  showProperty(id: number): void {
    const property = this.placed().find((one) => one.id === id);
    if (property) this.map()?.flyTo({ center: [...property.at], zoom: 11 });
  }

  private async create(): Promise<void> {
    const { Map } = await loadMapLibrary();
    if (this.destroyRef.destroyed) return;
    const map = new Map({
      container: this.canvas().nativeElement,
      style: { version: 8, sources: {}, layers: [] },
    });
    this.destroyRef.onDestroy(() => map.remove());
    this.map.set(map);
    this.showAll();
  }
}
