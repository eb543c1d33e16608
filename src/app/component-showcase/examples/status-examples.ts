import { Component } from '@angular/core';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { BarComponent } from '~/ui-kit/layout/bar/bar-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './status-examples.html' with { loader: 'text' };

@Component({
  imports: [BarComponent, ExampleComponent, ExampleGroupComponent, RowComponent],
  templateUrl: './status-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class StatusExamples {}
