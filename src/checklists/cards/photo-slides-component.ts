import { Component, input } from '@angular/core';
import type { PhotoNote } from '~/models/photo-note';
import { CarrouselComponent } from '~/ui-kit/layout/carrousel/carrousel-component';
import { CarrouselDirective } from '~/ui-kit/layout/carrousel/carrousel-directive';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { captionOf } from '../card-items';

/** The photos of a card or a to-do, one at a time. */
@Component({
  selector: 'app-photo-slides',
  imports: [CarrouselComponent, CarrouselDirective, PhotoNoteComponent],
  template: `
    <vesk-carrousel scaleImages>
      @for (photo of photos(); track photo.id) {
        <vesk-photo-note *veskCarrousel [src]="photo.photo_url" [caption]="captionOf(photo)" />
      }
    </vesk-carrousel>
  `,
  styles: ':host { display: block; min-width: 0; }',
})
export class PhotoSlidesComponent {
  readonly photos = input.required<readonly PhotoNote[]>();
  protected readonly captionOf = captionOf;
}
