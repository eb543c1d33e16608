import { Component, input } from '@angular/core';

/** Examples that belong together, in as many columns as there is room for. */
@Component({
  selector: 'app-example-group',
  template: `
    <h3>{{ heading() }}</h3>
    <div class="examples"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
      margin-top: 20px;
    }
    h3 {
      margin-bottom: 12px;
      font-size: 15px;
    }
    .examples {
      display: grid;
      grid-template-columns: repeat(auto-fill, minmax(320px, 1fr));
      gap: 12px;
    }
    @media (max-width: 768px) {
      .examples {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
})
export class ExampleGroupComponent {
  readonly heading = input.required<string>();
}
