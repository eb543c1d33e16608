import { Component, input } from '@angular/core';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { ListOfPage } from './list-of-page';

/** Says why the list of a page is not there. */
@Component({
  selector: 'app-list-missing',
  imports: [AlertComponent, LoadErrorComponent, TextComponent],
  template: `
    @let lists = of().lists;
    @if (lists.data() && !lists.fetching()) {
      <vesk-alert class="text-center"
        ><vesk-text helper="This checklist does not exist any more."
      /></vesk-alert>
    } @else {
      <vesk-load-error [query]="lists" />
    }
  `,
})
export class ListMissingComponent {
  readonly of = input.required<ListOfPage>();
}
