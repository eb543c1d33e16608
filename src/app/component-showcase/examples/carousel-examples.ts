import { Component } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CarrouselComponent } from '~/ui-kit/layout/carrousel/carrousel-component';
import { CarrouselDirective } from '~/ui-kit/layout/carrousel/carrousel-directive';
import { PhotoNoteComponent } from '~/ui-kit/layout/photo-note/photo-note-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { SAMPLE_PICTURES } from '../sample-picture';
import source from './carousel-examples.html' with { loader: 'text' };

@Component({
  imports: [
    CardComponent,
    CarrouselComponent,
    CarrouselDirective,
    ExampleComponent,
    ExampleGroupComponent,
    PhotoNoteComponent,
    TextComponent,
  ],
  templateUrl: './carousel-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class CarouselExamples {
  protected readonly photos = SAMPLE_PICTURES.map((src, index) => ({ src, caption: `Slide ${index + 1}` }));
  protected readonly tips = [
    'This is the first slide content',
    'This is the second slide content',
    'This is the third slide content',
  ];
}
