import {
  booleanAttribute,
  Component,
  computed,
  EventEmitter,
  input,
  Output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import { drawingOf } from './menu-glyphs';
import type { Picture } from './picture';
import { picture } from './picture';

const TILE_WIDTH = 36;

/** Shows a picture: an icon of the application in the colour of the text around it, or a photo. */
@Component({
  selector: 'vesk-image',
  templateUrl: './image-component.html',
  styleUrl: './image-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: {
    '[class.active]': 'isActive()',
    '[class.own-size]': '!!width()',
    '[class.tile]': 'isTile()',
    '[class.hoverable]': 'hoverSrc()',
    '[style.--hover-picture]': 'hoverPicture()',
    '[style.--size]': 'cssWidth()',
  },
})
export class ImageComponent {
  readonly src = input<string | null>();
  /** Shown while the pointer rests on the picture. */
  readonly hoverSrc = input<string | null>();
  /** Shown when `src` cannot be loaded. */
  readonly fallback = input('assets/svg/image.svg');
  readonly loading = input<string>('eager');
  /** A number means pixels. */
  readonly width = input<string | number | null>();
  readonly isActive = input(false, { transform: booleanAttribute });
  /** Names the picture for screen readers. Without a label, it is decoration, or a button named after its icon. */
  readonly label = input<string | null>();

  // Emitters know whether somebody listens: only then is the picture a button, and does an icon report its loading.
  @Output() readonly action = new EventEmitter<void>();
  @Output() readonly imageDidLoad = new EventEmitter<void>();

  protected readonly failedSrc = signal<string | null>(null);

  protected readonly picture = computed(() => {
    const src = this.src();
    if (!src) return null;
    return picture(src === this.failedSrc() ? this.fallback() : src);
  });
  protected readonly hoverPicture = computed(() => {
    const src = this.hoverSrc();
    return src ? this.cssUrl(picture(src)) : null;
  });
  protected readonly cssWidth = computed(() => {
    const width = this.width();
    if (!width) return null;
    return Number.isFinite(Number(width)) ? `${width}px` : String(width);
  });
  /** Whether the icon stands small in a soft square: a large icon would look coarse. */
  protected readonly isTile = computed(() => {
    const [, pixels] = /^([\d.]+)px$/.exec(this.cssWidth() ?? '') ?? [];
    return Number(pixels) >= TILE_WIDTH && !!this.picture()?.isGlyph;
  });
  protected readonly name = computed(() => {
    const label = this.label() || (this.action.observed && iconName(this.src() ?? ''));
    return label ? translate(label) : '';
  });

  protected cssUrl({ url }: Picture): string {
    return `url(${JSON.stringify(drawingOf(url))})`;
  }
}

/** "assets/svg/close-circle-outline.svg" reads as "Close". */
function iconName(src: string): string {
  const words = (/([^/]+)\.\w+$/.exec(src)?.[1] ?? '')
    .split(/[-_]/)
    .filter(
      (word) => !/^(outline|sharp|circle|icon|white|black|grey|green|red|blue|yellow|vesk)$/.test(word),
    );
  const name = words.join(' ');
  return name.charAt(0).toUpperCase() + name.slice(1);
}
