import { Component } from '@angular/core';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { FormControl } from '@angular/forms';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './wrapper-examples.html' with { loader: 'text' };

@Component({
  imports: [
    CardComponent,
    ExampleComponent,
    ExampleGroupComponent,
    InputComponent,
    RowComponent,
    ScrollWrapperComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './wrapper-examples.html',
  styles: `
    .window {
      display: flex;
      flex-direction: column;
      height: 200px;
      border-radius: var(--vesk-radius-sm);
      background: var(--vesk-bg-raised);
    }
  `,
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class WrapperExamples {
  protected readonly draft = new FormControl('');
}
