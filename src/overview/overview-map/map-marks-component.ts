import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChildren,
} from '@angular/core';
import type { Map as LibraryMap } from 'maplibre-gl';
import { keepClear, type Space } from '~/core/map/clear-space';
import type { Covered } from '~/core/map/map-component';
import { translate } from '~/core/translation/translation-service';
import { bySize, MARK_HEIGHT, showMarks, type ShownMark } from './map-marks';
import { nearestTowards } from './nearest-towards';
import type { PlacedProperty, Position } from './placed-property';
import { type MapMark, PropertyGroups } from './property-groups';
import { WeatherComponent } from './weather-component';
import { weatherKind } from './weather-kind';

/** How often the marks are gathered anew while the map moves, in ms. */
const REFRESH = 150;
/** From this zoom on, the earth hides no place. */
const GLOBE_ZOOM = 5;

/** What stands on the map of the Overview: properties, groups of them, the homes of a building, the weather. */
@Component({
  selector: 'app-map-marks',
  imports: [WeatherComponent],
  templateUrl: './map-marks-component.html',
  styleUrl: './map-marks-component.scss',
  host: {
    role: 'group',
    '[attr.aria-label]': 'label()',
    '(keydown)': 'pressKey($event)',
    '(dblclick)': '$event.stopPropagation()',
  },
})
export class MapMarksComponent {
  readonly map = input.required<LibraryMap>();
  readonly properties = input.required<PlacedProperty[]>();
  readonly chosen = input<PlacedProperty>();
  readonly covered = input<Covered>({});
  readonly weather = input<string | null>(null);
  /** The id of a property. */
  readonly pressed = output<number>();
  /** A group whose properties are to be shown apart. */
  readonly opened = output<MapMark & { opensAt: number }>();

  protected readonly label = computed(() => translate('Properties on the map'));
  protected readonly weatherKind = computed(() => weatherKind(this.weather()));
  /** The key of the building whose homes are listed. */
  protected readonly openKey = signal<string | null>(null);
  protected readonly focusedKey = signal<string | null>(null);

  private readonly places = viewChildren<ElementRef<HTMLElement>>('place');
  /** Changes when the map has moved, so that the marks in view are gathered anew. */
  private readonly moves = signal(0);
  /** All but the chosen property, which always has its own mark. */
  private readonly groups = computed(
    () => new PropertyGroups(this.properties().filter((property) => property !== this.chosen())),
  );

  protected readonly marks = linkedSignal<MapMark[], ShownMark[]>({
    source: () => this.marksInView(),
    computation: (marks, previous) => {
      const { left = 0, right = 0 } = this.covered();
      const screen = { left, right: this.map().getContainer().clientWidth - right };
      const project = (at: Position) => this.project(at);
      return showMarks(marks, this.chosen()?.id ?? null, project, screen, previous?.value);
    },
  });
  /** The Tab key stops at one mark; the arrow keys go on from there. */
  protected readonly entryKey = computed(() => {
    const marks = this.marks();
    return (marks.find(({ key }) => key === this.focusedKey()) ?? bySize(marks)[0])?.key;
  });

  constructor() {
    const { nativeElement: host } = inject<ElementRef<HTMLElement>>(ElementRef);
    let stop: (() => void) | undefined;
    inject(DestroyRef).onDestroy(() => stop?.());
    afterRenderEffect(() => {
      const map = this.map();
      if (!stop) {
        // Puts the marks into the map: people can then drag and zoom it with the pointer on a mark.
        map.getCanvasContainer().append(host);
        stop = this.follow(map);
      }
      this.places();
      this.place();
      if (!map.isMoving()) keepClear(map, this.marks().map(spaceOf));
    });
  }

  protected press(mark: MapMark, event: Event): void {
    event.stopPropagation();
    const { key, properties, opensAt } = mark;
    const [property] = properties;
    if (this.isBuilding(mark)) this.openKey.update((open) => (open === key ? null : key));
    else if (opensAt) this.opened.emit({ ...mark, opensAt });
    else if (property) this.pressed.emit(property.id);
  }

  protected choose({ id }: PlacedProperty, event: Event): void {
    event.stopPropagation();
    this.openKey.set(null);
    this.pressed.emit(id);
  }

  /** Whether no zoom takes the group apart. */
  protected isBuilding({ properties, opensAt }: MapMark): boolean {
    return properties.length > 1 && (opensAt ?? Infinity) > this.map().getMaxZoom();
  }

  protected pressKey(event: KeyboardEvent): void {
    if (event.key === 'Escape') this.openKey.set(null);
    const marks = this.marks();
    const from = marks.find(({ key }) => key === this.focusedKey());
    if (!from || this.openKey()) return;
    const next = nearestTowards(
      event.key,
      this.project(from.at),
      marks.map(({ at }) => this.project(at)),
    );
    if (next === undefined) return;
    event.preventDefault();
    // Keeps the keys from moving the map, too.
    event.stopPropagation();
    this.places()[next]?.nativeElement.querySelector('button')?.focus();
  }

  private follow(map: LibraryMap): () => void {
    let refreshed = 0;
    const refresh = () => {
      refreshed = performance.now();
      this.moves.update((count) => count + 1);
    };
    const listeners = [
      map.on('move', () => performance.now() - refreshed > REFRESH && refresh()),
      map.on('moveend', refresh),
      map.on('render', () => this.place()),
      map.on('idle', () => keepClear(map, this.marks().map(spaceOf))),
      map.on('click', () => this.openKey.set(null)),
    ];
    return () => listeners.forEach((listener) => listener.unsubscribe());
  }

  private marksInView(): MapMark[] {
    this.moves();
    const [[west, south], [east, north]] = this.map().getBounds().toArray();
    const marks = this.groups().within([west, south, east, north], this.map().getZoom());
    const chosen = this.chosen();
    if (chosen) marks.push(PropertyGroups.single(chosen));
    // Keeps the order stable: a mark that moves in the document loses the focus.
    return marks.sort((a, b) => a.key.localeCompare(b.key));
  }

  private place(): void {
    const map = this.map();
    const marks = this.marks();
    const isGlobe = map.getZoom() < GLOBE_ZOOM;
    this.places().forEach(({ nativeElement: { style } }, index) => {
      const at = marks[index]?.at ?? [0, 0];
      const point = this.project(at);
      style.translate = `${Math.round(point.x)}px ${Math.round(point.y)}px`;
      // Hides places behind the earth, which have the same point as places on the near side.
      const isHidden = isGlobe && Math.abs(map.unproject(point).lat - at[1]) > 1;
      style.visibility = isHidden ? 'hidden' : '';
    });
  }

  private project([longitude, latitude]: Position) {
    return this.map().project([longitude, latitude]);
  }
}

function spaceOf({ at, width, side }: ShownMark): Space {
  return side
    ? { at, width, height: MARK_HEIGHT, anchor: side === 'right' ? 'left' : 'right' }
    : { at, width: 24, height: 24, anchor: 'center' };
}
