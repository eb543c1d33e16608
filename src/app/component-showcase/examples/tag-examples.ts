import { Component } from '@angular/core';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { TagComponent } from '~/ui-kit/layout/tag/tag-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './tag-examples.html' with { loader: 'text' };

@Component({
  imports: [
    BadgeComponent,
    ExampleComponent,
    ExampleGroupComponent,
    RowComponent,
    TagComponent,
    TextComponent,
  ],
  templateUrl: './tag-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class TagExamples {}
