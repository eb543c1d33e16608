import { Component, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import type { Testimonial } from './testimonials';

/** Quotes of other clients. */
@Component({
  selector: 'app-testimonials',
  imports: [AlertComponent, ImageComponent, TextComponent, TranslatePipe],
  template: `
    <vesk-alert>
      <vesk-text class="text-center" header="Over 10,000 Happy Clients" />
      @for (entry of quotes(); track entry.quote) {
        <figure>
          @if (entry.image) {
            <vesk-image width="100%" [src]="entry.image" />
          }
          <blockquote class="secondary-body-inline">"{{ entry.quote | translate }}"</blockquote>
          @if (entry.name) {
            <figcaption class="helper-inline">- {{ entry.name }}</figcaption>
          }
        </figure>
      }
    </vesk-alert>
  `,
  styles: `
    figure {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 4px 12px;
      margin: 16px 0 0;
    }
    vesk-image {
      width: 25%;
    }
    blockquote {
      flex: 1;
      margin: 0;
    }
    figcaption {
      width: 100%;
      text-align: right;
    }
  `,
})
export class TestimonialsComponent {
  readonly quotes = input.required<readonly Testimonial[]>();
}
