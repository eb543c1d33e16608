import { Component, computed, effect, input, output, signal } from '@angular/core';
import type { Map as LibraryMap } from 'maplibre-gl';
import { MapComponent } from '~/core/map/map-component';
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
  imports: [MapComponent],
  template: `<vesk-map [options]="{ pitch: 50, bearing: -10 }" (ready)="start($event.map)" />`,
  styles: `
    :host {
      position: relative;
      display: block;
      height: 100%;
    }
  `,
})
export class OverviewMapComponent {
  readonly properties = input.required<MapProperty[]>();
  /** Of all properties: null. */
  readonly selectedId = input<number | null>(null);
  readonly covered = input<Covered>({});
  /** The weather at the selected property in words, as the location data have it. */
  readonly weather = input<string | null>(null);
  readonly selected = output<number>();

  private readonly map = signal<LibraryMap | null>(null);
  private readonly placed = computed(() =>
    this.properties().flatMap(({ latitude, longitude, ...property }) =>
      latitude === null || longitude === null ? [] : [{ ...property, at: [longitude, latitude] as const }],
    ),
  );

  constructor() {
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

  protected start(map: LibraryMap): void {
    this.map.set(map);

    this.showAll();
  }
}
