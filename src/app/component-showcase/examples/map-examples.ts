import { Component } from '@angular/core';
import { MapPopupComponent } from '~/ui-kit/elements/map-popup/map-popup-component';
import { MarkerComponent } from '~/ui-kit/layout/marker/marker-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './map-examples.html' with { loader: 'text' };

@Component({
  imports: [ExampleComponent, ExampleGroupComponent, MapPopupComponent, MarkerComponent],
  templateUrl: './map-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class MapExamples {}
