import { Component } from '@angular/core';
import { RowComponent } from '~/ui-kit/elements/row/row-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { MarkdownComponent } from '~/ui-kit/layout/markdown/markdown-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './text-examples.html' with { loader: 'text' };

@Component({
  imports: [ExampleComponent, ExampleGroupComponent, MarkdownComponent, RowComponent, TextComponent],
  templateUrl: './text-examples.html',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class TextExamples {
  protected readonly rules = [
    '# House Rules',
    'Please **lock the door** and leave the _keys_ in the box.',
    '- No ~~pets~~ smoking',
    '- __Quiet__ after 10 PM',
    'More in the [house guide](https://example.com/guide).',
  ].join('\n');
  protected readonly note = 'The house guide is at example.com/guide.\nQuestions? ana@example.com';

  protected log(text: string): void {
    console.log('Text pressed:', text);
  }
}
