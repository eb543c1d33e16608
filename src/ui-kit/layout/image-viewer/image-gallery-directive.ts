import { Directive } from '@angular/core';

export interface ViewedImage {
  src: string;
  alt: string;
}

interface Viewer {
  element: HTMLElement;
  image: () => ViewedImage;
}

/** Groups the photos inside: a press on one of them opens a viewer that steps through them all. */
@Directive({ selector: '[veskImageGallery]' })
export class ImageGalleryDirective {
  /** The photos in no order, since they come and go. */
  readonly viewers = new Set<Viewer>();

  inOrder(): Viewer[] {
    return [...this.viewers].sort((one, other) =>
      one.element.compareDocumentPosition(other.element) & Node.DOCUMENT_POSITION_FOLLOWING ? -1 : 1,
    );
  }
}
