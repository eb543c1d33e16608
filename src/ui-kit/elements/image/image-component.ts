import { NgTemplateOutlet } from '@angular/common';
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
import { picture } from './picture';

/** One picture: an icon of the application in the colour of the text around it, or a photo. */
@Component({
  selector: 'vesk-image',
  imports: [NgTemplateOutlet],
  templateUrl: './image-component.html',
  styleUrl: './image-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[style.width]': 'cssWidth()' },
})
export class ImageComponent {
  readonly src = input<string | null>();
  /** Shown while the pointer rests on the picture. */
  readonly hoverSrc = input<string | null>();
  readonly loading = input<string>('eager');
  /** In pixels unless it says another unit. */
  readonly width = input<string | number | null>();
  readonly isActive = input(false, { transform: booleanAttribute });
  /** What the picture says. Without it the picture is decoration, or a button named after its icon. */
  readonly label = input<string | null>();

  // Emitters, not outputs: the picture is a button when somebody listens, and icons report loading only on demand.
  @Output() readonly action = new EventEmitter<void>();
  @Output() readonly imageDidLoad = new EventEmitter<void>();

  // A photo that cannot be loaded leaves a plain icon, not the browser's broken picture.
  protected readonly failedSrc = signal<string | null>(null);

  protected readonly picture = computed(() => this.resolve(this.src()));
  protected readonly hoverPicture = computed(() => this.resolve(this.hoverSrc()));
  protected readonly cssWidth = computed(() => {
    const width = this.width();
    return width && Number.isFinite(Number(width)) ? `${width}px` : width;
  });
  protected readonly name = computed(() => translate(this.label() || ''));
  protected readonly buttonName = computed(() => this.name() || translate(iconName(this.src() ?? '')));

  private resolve(src: string | null | undefined) {
    if (!src) return null;
    return src === this.failedSrc() ? picture('assets/svg/image.svg') : picture(src);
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
