import { Component, input } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';

/** Stands where a list or a search has nothing to show. A way out, such as a link to add something, goes inside. */
@Component({
  selector: 'vesk-empty-list',
  imports: [AlertComponent, TextComponent],
  template: `
    <vesk-alert class="text-center" role="status">
      <div class="fields">
        <vesk-text [helper]="text()" />
        <ng-content />
      </div>
    </vesk-alert>
  `,
  styles: `
    :host {
      display: block;
      /* The whole width, also of a list in columns. */
      grid-column: 1 / -1;
    }
  `,
})
export class EmptyListComponent {
  readonly text = input('No results');
}
