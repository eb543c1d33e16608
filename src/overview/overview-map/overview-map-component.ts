import { Component, computed, effect, inject, input, output, signal, untracked } from '@angular/core';
import type { Map as LibraryMap } from 'maplibre-gl';
import { type Covered, MapComponent } from '~/core/map/map-component';
import { VisitorPosition } from '~/core/map/visitor-position';
import { FloorPlanLayerComponent } from '../floor-plan/floor-plan-layer-component';
import { MapReport } from '../reports/map-report';
import { MapMarksComponent } from './map-marks-component';
import type { MapProperty } from './map-property';
import { DEFAULT_CENTER, MapView, START } from './map-view';
import { isPlaced, isSamePlace, positionOf } from './placed-property';

/**
 * The account's properties on a map that fills its place. The map reports which property was pressed, but the page
 * selects one by `selectedId`. Then the map flies there; without a selection it shows all.
 */
@Component({
  selector: 'app-overview-map',
  imports: [FloorPlanLayerComponent, MapComponent, MapMarksComponent],
  template: `
    <vesk-map [options]="start" [covered]="covered()" (ready)="map.set($event.map)" />
    @defer (when map()) {
      @if (map(); as map) {
        <app-map-marks
          [map]="map"
          [properties]="marked()"
          [chosen]="chosen()"
          [covered]="covered()"
          [weather]="weather()"
          (pressed)="selected.emit($event)"
          (opened)="view()?.showAll($event.properties.map(positionOf), $event.opensAt)"
        />
        <app-floor-plan-layer
          [map]="map"
          [propertyId]="chosen()?.id ?? null"
          [covered]="covered()"
          (closed)="returnToChosen()"
        />
      }
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
      height: 100%;
    }
  `,
})
export class OverviewMapComponent {
  private readonly visitor = inject(VisitorPosition);

  readonly properties = input.required<MapProperty[]>();
  /** Null while all properties are shown. */
  readonly selectedId = input<number | null>(null);
  readonly covered = input<Covered>({});
  /** The weather at the selected property in words, as the location data have it. */
  readonly weather = input<string | null>(null);
  readonly selected = output<number>();

  protected readonly start = START;
  protected readonly positionOf = positionOf;
  protected readonly map = signal<LibraryMap | undefined>(undefined);
  protected readonly view = computed(() => {
    const map = this.map();
    return map && new MapView(map, this.covered);
  });
  protected readonly placed = computed(() => this.properties().filter(isPlaced));
  protected readonly chosen = computed(() => this.placed().find(({ id }) => id === this.selectedId()));
  private readonly report = new MapReport({
    stands: () => !!this.map(),
    isEmpty: () => !this.placed().length,
  });
  /** The properties that pass the filters of the report "Overview". */
  private readonly passing = computed(() => {
    const ids = this.report.passingIds();
    return ids ? this.placed().filter(({ id }) => ids.has(id)) : this.placed();
  });
  protected readonly marked = computed(() => {
    const [passing, chosen] = [this.passing(), this.chosen()];
    return chosen && !passing.includes(chosen) ? [...passing, chosen] : passing;
  });
  /** What the view of all properties contains. */
  private readonly positions = computed(() => {
    const properties = this.passing().length ? this.passing() : this.placed();
    return properties.length ? properties.map(positionOf) : this.report.eventPositions();
  });

  constructor() {
    // Keeps the view if the same properties only get new data.
    const target = computed(() => this.chosen(), { equal: isSamePlace });
    const ids = computed(() => [...this.passing().map(({ id }) => id), this.positions().length].join());
    effect((onCleanup) => {
      const view = this.view();
      const property = target();
      if (!view) return;
      if (property) return onCleanup(untracked(() => view.showOne(positionOf(property))));
      // Read only here: while one property is selected, the map must not move when the others change.
      ids();
      untracked(() => this.showAll());
    });
  }

  showAll(): void {
    const positions = this.positions();
    if (positions.length) this.view()?.showAll(positions);
    else void this.showVisitor();
  }

  protected returnToChosen(): void {
    const chosen = this.chosen();
    if (chosen) this.view()?.flyToOne(positionOf(chosen));
  }

  private async showVisitor(): Promise<void> {
    const position = (await this.visitor.find()) ?? DEFAULT_CENTER;
    if (!this.positions().length) this.view()?.showAround(position);
  }
}
