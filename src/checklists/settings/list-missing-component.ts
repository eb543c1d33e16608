import { Component, input } from '@angular/core';
import { RecordMissingComponent } from '../shared/record-missing-component';
import type { ListOfPage } from './list-of-page';

/** Says why a page cannot show its list. */
@Component({
  selector: 'app-list-missing',
  imports: [RecordMissingComponent],
  template: `<app-record-missing text="This checklist does not exist any more." [query]="of().lists" />`,
})
export class ListMissingComponent {
  readonly of = input.required<ListOfPage>();
}
