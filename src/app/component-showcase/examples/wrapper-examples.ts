import { Component } from '@angular/core';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './wrapper-examples.html' with { loader: 'text' };

@Component({
  imports: [CardComponent, ExampleComponent, ExampleGroupComponent, TextComponent, WrapperComponent],
  templateUrl: './wrapper-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class WrapperExamples {}
