import { Component, computed, input, ViewEncapsulation } from '@angular/core';
import { translate } from '~/core/translation/translation-service';
import type { TableCell } from '~/ui-kit/layout/table/table-cell';
import { TableComponent } from '~/ui-kit/layout/table/table-component';

/** A table of fixed texts, one list of texts for each row. A column named " " has a button that does nothing. */
@Component({
  selector: 'app-sample-table',
  imports: [TableComponent],
  template: `<vesk-table
    blockSorting
    scrollWithPage
    [dataSource]="rows()"
    [displayedColumns]="columns()"
    [columnslabels]="columns()"
  />`,
  styles: `
    app-sample-table {
      min-width: 0;
    }
    app-sample-table vesk-table thead th > span {
      white-space: normal;
    }
  `,
  encapsulation: ViewEncapsulation.None,
})
export class SampleTableComponent {
  readonly columns = input.required<string[]>();
  readonly texts = input.required<string[][]>();

  protected readonly rows = computed(() =>
    this.texts().map((row, id) => {
      const cells = this.columns().map((column, index): [string, TableCell] => [
        column,
        { value: translate(row[index] ?? ''), action: column === ' ' ? noAction : null },
      ]);
      return { id, ...Object.fromEntries(cells) };
    }),
  );
}

function noAction(): void {
  // Does nothing: the tour only shows where the button would be.
}
