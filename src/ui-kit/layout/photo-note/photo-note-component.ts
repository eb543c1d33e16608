import { booleanAttribute, Component, computed, input, output, ViewEncapsulation } from '@angular/core';
import { ImageComponent } from '../../elements/image/image-component';
import { ImageViewerDirective } from '../image-viewer/image-viewer-directive';
import { photoAddress } from './photo-address';

/** A stored photo with its caption. It fills its column, keeps its place while it loads, and opens in full on a press. */
@Component({
  selector: 'vesk-photo-note',
  imports: [ImageComponent, ImageViewerDirective],
  template: `
    @if (address(); as address) {
      <vesk-image
        loading="lazy"
        [src]="address"
        [label]="caption()"
        [veskImageViewer]="address"
        (imageDidLoad)="imagesLoaded.emit()"
      />
    }
    @if (caption()) {
      <span class="photo-caption" aria-hidden="true">{{ caption() }}</span>
    }
  `,
  styleUrl: './photo-note-component.scss',
  encapsulation: ViewEncapsulation.None,
  host: { '[class.full-width]': 'isFullWidth()' },
})
export class PhotoNoteComponent {
  readonly src = input<string | null>();
  readonly caption = input<string | null>();
  /** Whether the caption runs along the whole lower edge. */
  readonly isFullWidth = input(false, { transform: booleanAttribute });
  readonly imagesLoaded = output<void>();

  protected readonly address = computed(() => photoAddress(this.src() ?? ''));
}
