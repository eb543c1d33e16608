import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import type { Map as LibraryMap, PaddingOptions } from 'maplibre-gl';
import { keepClear } from '~/core/map/clear-space';
import { type LiveMap, MapComponent } from '~/core/map/map-component';
import { VisitorPosition } from '~/core/map/visitor-position';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { byUrgency, MARK_HEIGHT, showMarks, type ShownMark } from './map-marks';
import type { MapProperty } from './map-property';
import { MapView, START } from './map-view';
import { nearestTowards } from './nearest-towards';
import {
  isPlaced,
  type MapMark,
  type PlacedProperty,
  type Position,
  PropertyGroups,
} from './property-groups';
import { WeatherComponent } from './weather-component';
import { weatherKind } from './weather-kind';

/** How much of each side of the map lies under something else, in px. */
export type Covered = Partial<PaddingOptions>;

/** How often the marks are gathered anew while the map moves, in ms. */
const REFRESH = 150;
/** Closer, the earth hides nothing of itself. */
const GLOBE_ZOOM = 5;

/**
 * The account's properties on a map that fills its place. Choosing one is the page's business: the map tells which
 * one was pressed, and flies to the one that is `selectedId` or shows all when there is none.
 */
@Component({
  selector: 'app-overview-map',
  imports: [MapComponent, TranslatePipe, WeatherComponent],
  templateUrl: './overview-map-component.html',
  styleUrl: './overview-map-component.scss',
})
export class OverviewMapComponent {
  private readonly visitor = inject(VisitorPosition);

  readonly properties = input.required<MapProperty[]>();
  /** Of all properties: null. */
  readonly selectedId = input<number | null>(null);
  readonly covered = input<Covered>({});
  /** The weather at the selected property in words, as the location data have it. */
  readonly weather = input<string | null>(null);
  readonly selected = output<number>();

  protected readonly start = START;
  protected readonly map = signal<LibraryMap | undefined>(undefined);
  protected readonly weatherKind = computed(() => weatherKind(this.weather()));
  /** Of the building whose homes are listed. */
  protected readonly openKey = signal<string | null>(null);
  protected readonly focusedKey = signal<string | null>(null);

  private readonly layer = viewChild.required<ElementRef<HTMLElement>>('layer');
  private readonly places = viewChildren<ElementRef<HTMLElement>>('place');

  private readonly view = computed(() => {
    const map = this.map();
    return map && new MapView(map, this.covered);
  });
  private readonly placed = computed(() => this.properties().filter(isPlaced));
  private readonly chosen = computed(() => this.placed().find(({ id }) => id === this.selectedId()));
  /** The chosen one always stands for itself. */
  private readonly groups = computed(
    () => new PropertyGroups(this.placed().filter((property) => property !== this.chosen())),
  );
  /** Counts up when the map shows another part of the world. */
  private readonly moves = signal(0);

  protected readonly marks = linkedSignal<MapMark[], ShownMark[]>({
    source: () => this.marksInView(),
    computation: (marks, previous) => {
      const map = this.map();
      if (!map) return [];
      const { left = 0, right = 0 } = this.covered();
      const screen = { left, right: map.getContainer().clientWidth - right };
      const project = ([x, y]: Position) => map.project([x, y]);
      return showMarks(marks, this.chosen()?.id ?? null, project, screen, previous?.value);
    },
  });
  /** The Tab key stops at one mark; the arrow keys go on from there. */
  protected readonly entryKey = computed(() => {
    const marks = this.marks();
    return (marks.find(({ key }) => key === this.focusedKey()) ?? byUrgency(marks)[0])?.key;
  });

  constructor() {
    // News of the same properties leave the view alone.
    const target = computed(() => this.chosen(), { equal: isSamePlace });
    const ids = computed(() =>
      this.placed()
        .map(({ id }) => id)
        .join(),
    );
    effect((onCleanup) => {
      ids();
      const view = this.view();
      const property = target();
      if (!view) return;
      if (property) onCleanup(untracked(() => view.showOne(positionOf(property))));
      else untracked(() => this.showAll());
    });

    afterRenderEffect(() => {
      this.places();
      const marks = this.marks();
      const map = this.map();
      if (!map) return;
      this.place(marks, map);
      if (!map.isMoving()) keepClear(map, marks.map(spaceOf));
    });
  }

  showAll(): void {
    const positions = this.placed().map(positionOf);
    if (positions.length) this.view()?.showAll(positions);
    else void this.showVisitor();
  }

  protected begin({ map }: LiveMap): void {
    // Inside the map, so that it can also be dragged and zoomed with the pointer on a mark.
    map.getCanvasContainer().append(this.layer().nativeElement);
    let refreshed = 0;
    const refresh = () => {
      refreshed = performance.now();
      this.moves.update((count) => count + 1);
    };
    map.on('move', () => performance.now() - refreshed > REFRESH && refresh());
    map.on('moveend', refresh);
    map.on('load', refresh);
    map.on('render', () => this.place(this.marks(), map));
    map.on('idle', () => keepClear(map, this.marks().map(spaceOf)));
    map.on('click', () => this.openKey.set(null));
    this.map.set(map);
  }

  protected press(mark: MapMark, event: Event): void {
    event.stopPropagation();
    const [property] = mark.properties;
    if (this.isBuilding(mark)) this.openKey.update((open) => (open === mark.key ? null : mark.key));
    else if (mark.opensAt) this.view()?.open(mark.at, mark.opensAt);
    else if (property) this.selected.emit(property.id);
  }

  protected choose({ id }: MapProperty, event: Event): void {
    event.stopPropagation();
    this.openKey.set(null);
    this.selected.emit(id);
  }

  /** A group that no zoom takes apart. */
  protected isBuilding({ properties, opensAt }: MapMark): boolean {
    return properties.length > 1 && (opensAt ?? Infinity) > (this.map()?.getMaxZoom() ?? 0);
  }

  protected pressKey(event: KeyboardEvent): void {
    if (event.key === 'Escape') this.openKey.set(null);
    const map = this.map();
    const marks = this.marks();
    const from = marks.find(({ key }) => key === this.focusedKey());
    if (!map || !from || this.openKey()) return;
    const spots = marks.map(({ at: [x, y] }) => map.project([x, y]));
    const next = nearestTowards(event.key, map.project([...from.at]), spots);
    if (next === undefined) return;
    event.preventDefault();
    // The map itself moves with these keys.
    event.stopPropagation();
    this.places()[next]?.nativeElement.querySelector('button')?.focus();
  }

  private async showVisitor(): Promise<void> {
    const position = await this.visitor.find();
    if (position && !this.placed().length) this.view()?.showAround(position);
  }

  private marksInView(): MapMark[] {
    this.moves();
    const map = this.map();
    if (!map) return [];
    const [[west, south], [east, north]] = map.getBounds().toArray();
    const others = this.groups().within([west, south, east, north], map.getZoom());
    const chosen = this.chosen();
    return chosen ? [...others, PropertyGroups.single(chosen)] : others;
  }

  private place(marks: readonly ShownMark[], map: LibraryMap): void {
    const isGlobe = map.getZoom() < GLOBE_ZOOM;
    this.places().forEach(({ nativeElement: { style } }, index) => {
      const [x, y] = marks[index]?.at ?? [0, 0];
      const point = map.project([x, y]);
      style.translate = `${Math.round(point.x)}px ${Math.round(point.y)}px`;
      // A place on the far side of the earth has the same point as one on the near side.
      const isHidden = isGlobe && Math.abs(map.unproject(point).lat - y) > 1;
      style.visibility = isHidden ? 'hidden' : '';
    });
  }
}

function positionOf({ longitude, latitude }: PlacedProperty): Position {
  return [longitude, latitude];
}

function isSamePlace(a?: PlacedProperty, b?: PlacedProperty): boolean {
  return a?.id === b?.id && a?.longitude === b?.longitude && a?.latitude === b?.latitude;
}

function spaceOf({ at, width, side }: ShownMark): Parameters<typeof keepClear>[1][number] {
  return side
    ? { at, width, height: MARK_HEIGHT, anchor: side === 'right' ? 'left' : 'right' }
    : { at, width: 24, height: 24, anchor: 'center' };
}
