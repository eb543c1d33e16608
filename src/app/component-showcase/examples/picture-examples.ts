import { Component } from '@angular/core';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './picture-examples.html' with { loader: 'text' };

@Component({
  imports: [ExampleComponent, ExampleGroupComponent, ImageComponent],
  templateUrl: './picture-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class PictureExamples {
  protected log(name: string): void {
    console.log('Picture pressed:', name);
  }
}
