import { Component, input } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TextareaComponent } from '~/ui-kit/elements/textarea/textarea-component';
import type { PhotoList } from './photo-list';

/** The photos of a `PhotoList`, each with its caption and the way to delete it. */
@Component({
  selector: 'app-photo-caption',
  imports: [ImageComponent, TextComponent, TextareaComponent],
  template: `
    @for (photo of photos().photos(); track photo) {
      <figure>
        <vesk-image class="no-margin" width="100%" [src]="photo.url" />
        <figcaption>
          <vesk-textarea label="Add the photo caption" [form]="photo.caption" />
          <vesk-text class="red" actionBody="Delete Photo" (action)="photos().remove(photo)" />
        </figcaption>
      </figure>
    }
  `,
  styleUrl: './photo-caption-component.scss',
})
export class PhotoCaptionComponent {
  readonly photos = input.required<PhotoList>();
}
