import { Component, input } from '@angular/core';
import { RecordMissingComponent } from '../shared/record-missing-component';
import type { ListOfPage } from './list-of-page';

/** Says why the list of a page is not there. */
@Component({
  selector: 'app-list-missing',
  imports: [RecordMissingComponent],
  template: `<app-record-missing text="This checklist does not exist any more." [query]="of().lists" />`,
})
export class ListMissingComponent {
  readonly of = input.required<ListOfPage>();
}
