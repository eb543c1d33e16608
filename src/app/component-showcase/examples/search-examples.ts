import { Component } from '@angular/core';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './search-examples.html' with { loader: 'text' };

@Component({
  imports: [ExampleComponent, ExampleGroupComponent, SearchInputComponent],
  templateUrl: './search-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class SearchExamples {
  protected log(text: string): void {
    console.log('Search changed:', text);
  }
}
