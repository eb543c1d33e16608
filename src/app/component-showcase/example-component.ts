import { Component, inject, input } from '@angular/core';
import { EXAMPLE_SOURCE, exampleCode } from './example-source';

/** A part of the kit at work, with the code that makes it. */
@Component({
  selector: 'app-example',
  template: `
    <h4>{{ heading() }}</h4>
    <div class="stage"><ng-content /></div>
    <details>
      <summary>Code</summary>
      <pre><code>{{ code() }}</code></pre>
    </details>
  `,
  styleUrl: './example-component.scss',
})
export class ExampleComponent {
  private readonly source = inject(EXAMPLE_SOURCE);

  readonly heading = input.required<string>();

  protected code(): string {
    return exampleCode(this.source, this.heading());
  }
}
