import { Component, signal } from '@angular/core';
import { MessageInputComponent } from '~/ui-kit/elements/message-input/message-input-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import type { FilterGroup, FilterSelection } from '~/ui-kit/layout/filter-tree/filter-group';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './search-examples.html' with { loader: 'text' };

@Component({
  imports: [
    ExampleComponent,
    ExampleGroupComponent,
    FilterChipsComponent,
    FilterTreeComponent,
    MessageInputComponent,
    SearchInputComponent,
  ],
  templateUrl: './search-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class SearchExamples {
  protected readonly groups: FilterGroup[] = [
    {
      key: 'service',
      name: 'Services',
      image: 'assets/svg/build.svg',
      items: ['Cleaning', 'Handyman'].map((name) => ({ name, value: name })),
    },
    {
      key: 'property',
      name: 'Properties',
      image: 'assets/svg/home.svg',
      items: Array.from({ length: 1000 }, (_, i) => ({ name: `House ${i + 1}`, value: i, color: '#679BF8' })),
    },
  ];
  protected readonly filters = signal<FilterSelection>({ service: ['Cleaning'] });

  protected log(text: string): void {
    console.log('Search changed:', text);
  }
}
