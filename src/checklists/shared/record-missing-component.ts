import { Component, input } from '@angular/core';
import type { Query } from '~/core/data/query';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';

/** Says why a page cannot show its record: the read is under way, has failed, or did not bring the record. */
@Component({
  selector: 'app-record-missing',
  imports: [AlertComponent, LoadErrorComponent, TextComponent],
  template: `
    @if (query().data() && !query().fetching()) {
      <vesk-alert class="text-center"><vesk-text [helper]="text()" /></vesk-alert>
    } @else {
      <vesk-load-error [query]="query()" />
    }
  `,
})
export class RecordMissingComponent {
  readonly query = input.required<Query<unknown>>();
  readonly text = input('This record does not exist any more.');
}
