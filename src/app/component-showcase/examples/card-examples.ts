import { Component, inject } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { BadgeComponent } from '~/ui-kit/layout/badge/badge-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { ListItemComponent } from '~/ui-kit/layout/list-item/list-item-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import { ShowcaseState } from '../showcase-state';
import source from './card-examples.html' with { loader: 'text' };

@Component({
  imports: [
    AlertComponent,
    BadgeComponent,
    ButtonComponent,
    CardButtonComponent,
    CardComponent,
    ExampleComponent,
    ExampleGroupComponent,
    ImageComponent,
    ListItemComponent,
    RowComponent,
    TextComponent,
  ],
  templateUrl: './card-examples.html',
  styles: '.stack { display: grid; gap: 8px; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class CardExamples {
  protected readonly showcase = inject(ShowcaseState);
}
