import { computed, DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { ModalService } from '~/core/modal/modal-service';
import { translate } from '~/core/translation/translation-service';
import { ImageGalleryDirective, type ViewedImage } from './image-gallery-directive';
import { viewImages } from './view-images';

/** Makes a photo a button that shows it as large as the window allows: `<vesk-image [src]="url" veskImageViewer />`. */
@Directive({
  selector: '[veskImageViewer]',
  host: {
    class: 'vesk-image-viewer',
    role: 'button',
    tabindex: '0',
    '[attr.aria-label]': 'name()',
    '(click)': 'open($event)',
    '(keydown.enter)': 'open($event)',
    '(keydown.space)': 'open($event)',
  },
})
export class ImageViewerDirective {
  private readonly modals = inject(ModalService);
  private readonly gallery = inject(ImageGalleryDirective, { optional: true });

  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** The address to open, by default the photo's own. */
  readonly veskImageViewer = input<string | null>();
  /** What the photo shows. An `img` says this by its `alt`. */
  readonly label = input<string | null>();

  protected readonly name = computed(() =>
    this.element instanceof HTMLImageElement ? null : this.label() || translate('View Photo'),
  );

  constructor() {
    this.gallery?.viewers.add(this);
    inject(DestroyRef).onDestroy(() => this.gallery?.viewers.delete(this));
  }

  image(): ViewedImage {
    const image = this.element.querySelector('img') ?? (this.element as HTMLImageElement);
    return { src: this.veskImageViewer() || image.src, alt: this.label() || image.alt };
  }

  protected open(event: Event): void {
    // Keeps the press from the card or row around the photo, and the space bar from scrolling.
    event.preventDefault();
    event.stopPropagation();
    const viewers = this.gallery?.inOrder() ?? [this];
    const images = viewers.map((viewer) => viewer.image());
    void viewImages(this.modals, images, viewers.indexOf(this));
  }
}
