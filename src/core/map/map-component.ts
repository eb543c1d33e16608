import {
  afterNextRender,
  Component,
  DestroyRef,
  effect,
  type ElementRef,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import type { Map as LibraryMap, MapOptions, PaddingOptions } from 'maplibre-gl';
import { environment } from '../environment/environment';
import { onPageHidden, onPageShown } from '../navigation/page-visibility';
import { ThemeService } from '../theme/theme-service';
import { displayLanguage, translate } from '../translation/translation-service';
import { TranslatePipe } from '../translation/translate-pipe';
import { adaptStyle } from './adapt-style';
import { graphics } from './graphics';
import { LOCAL_MAX_ZOOM, localStyle } from './local-style';
import { readMapColors } from './map-colors';
import { loadMapLibrary, type MapLibrary } from './map-library';

/** How much of each side of the map lies under something else, in px. */
export type Covered = Partial<PaddingOptions>;

export interface LiveMap {
  map: LibraryMap;
  /** The library's classes: `Marker`, `Popup`, `LngLatBounds` … */
  library: MapLibrary;
}

/** How close the tiles of a map service go. */
const SERVICE_MAX_ZOOM = 21;
/** How close the tiles of this deployment go. */
export const MAX_ZOOM = environment.map_style_url ? SERVICE_MAX_ZOOM : LOCAL_MAX_ZOOM;

/**
 * A map that fills its place, in the present look and language. `ready` hands over the library's own map to work with;
 * the map ends with this component.
 *
 *     <vesk-map [options]="{ zoom: 8 }" (ready)="show($event)" />
 */
@Component({
  selector: 'vesk-map',
  imports: [TranslatePipe],
  templateUrl: './map-component.html',
  styleUrl: './map-component.scss',
  host: {
    '[style.padding-top.px]': 'covered().top',
    '[style.padding-right.px]': 'covered().right',
    '[style.padding-bottom.px]': 'covered().bottom',
    '[style.padding-left.px]': 'covered().left',
    '[style.--covered-bottom.px]': 'covered().bottom',
  },
  encapsulation: ViewEncapsulation.None,
})
export class MapComponent {
  private readonly theme = inject(ThemeService);
  private readonly destroyRef = inject(DestroyRef);

  /** The options are read once, when the map is made. */
  readonly options = input<Partial<MapOptions>>({});
  /** The map itself also fills the covered sides, but its texts keep clear of them. */
  readonly covered = input<Covered>({});
  readonly ready = output<LiveMap>();
  /** Emits if there is no map. A text in its place says why. */
  readonly failed = output();

  protected readonly state = signal<'loading' | 'shown' | 'failed' | 'unsupported'>('loading');
  private readonly canvas = viewChild.required<ElementRef<HTMLElement>>('canvas');
  private readonly graphics = graphics();
  private readonly map = signal<LibraryMap | undefined>(undefined);

  constructor() {
    afterNextRender(() => void this.create());
    effect(() => {
      const { style, transformStyle } = this.look();
      untracked(this.map)?.setStyle(style, { transformStyle });
    });
    onPageHidden(() => this.map()?.stop());
    onPageShown(() => this.map()?.resize());
    this.destroyRef.onDestroy(() => {
      const map = this.map();
      map?.remove();
      // Takes the map's element out of the page: the library keeps it, and would keep the whole page, too.
      map?.getContainer().remove();
    });
  }

  /** The style for the present look and language. */
  private look(): Required<Pick<MapOptions, 'style' | 'transformStyle'>> {
    const isDark = this.theme.isDarkMode();
    const language = displayLanguage();
    const colors = readMapColors();
    const { map_style_url, map_dark_style_url } = environment;
    return {
      style:
        (isDark && map_dark_style_url) || map_style_url || localStyle(colors, !this.graphics?.isSoftware),
      transformStyle: (previous, next) => adaptStyle(next, language, colors, previous),
    };
  }

  protected async create(): Promise<void> {
    if (!this.graphics) return this.giveUp('unsupported');
    this.state.set('loading');
    try {
      const library = await loadMapLibrary();
      if (this.destroyRef.destroyed) return;
      const map = new library.Map({
        maxZoom: MAX_ZOOM,
        attributionControl: { compact: false },
        locale: { 'Map.Title': translate('Map') },
        ...this.options(),
        container: this.canvas().nativeElement,
        ...this.look(),
      });
      this.map.set(map);
      this.state.set('shown');
      this.ready.emit({ map, library });
    } catch (error) {
      console.warn('The map could not be loaded.', error);
      this.giveUp('failed');
    }
  }

  private giveUp(reason: 'failed' | 'unsupported'): void {
    this.state.set(reason);
    if (!this.destroyRef.destroyed) this.failed.emit();
  }
}
