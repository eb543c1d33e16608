import { Component } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { GridComponent } from '~/ui-kit/layout/grid/grid-component';
import { ThreeColumnRowComponent } from '~/ui-kit/layout/three-column-row/three-column-row-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './row-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AlertComponent,
    ButtonComponent,
    ExampleComponent,
    ExampleGroupComponent,
    GridComponent,
    ImageComponent,
    RowComponent,
    TextComponent,
    ThreeColumnRowComponent,
    TwoColumnRowComponent,
  ],
  templateUrl: './row-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class RowExamples {}
