import { Component, computed, inject, input, signal } from '@angular/core';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import type { TableSort } from '~/ui-kit/layout/table/table-sort';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { ScheduleProperty } from '../../calendar/schedule-rows';
import { ScheduleActions } from '../schedule-actions';
import { LIST_COLUMNS, listRows, sortListRows } from './list-rows';

/** The jobs and pro requests of a period as a table. */
@Component({
  selector: 'vesk-schedule-list-view',
  imports: [AlertComponent, ScrollWrapperComponent, TableComponent, TextComponent, WrapperComponent],
  template: `
    <app-scroll-wrapper isfullWidthContent>
      <vesk-wrapper isPrimaryLayer>
        @if (rows().length) {
          <vesk-table
            allRowIsClickable
            [dataSource]="rows()"
            [displayedColumns]="columns"
            [columnslabels]="columns"
            (sortChange)="sortBy($event)"
            (cellClick)="actions.open($event.element.event)"
          />
        } @else if (properties().length) {
          <vesk-alert class="text-center"><vesk-text helper="No scheduled items found" /></vesk-alert>
        }
      </vesk-wrapper>
    </app-scroll-wrapper>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ScheduleListViewComponent {
  protected readonly actions = inject(ScheduleActions);

  readonly properties = input.required<readonly ScheduleProperty[]>();

  protected readonly columns = [...LIST_COLUMNS, 'last-column'];
  /** The chosen sorts, the oldest first. Rows that are equal in the last sort keep their former order. */
  private readonly sorts = signal<readonly TableSort[]>([]);
  private readonly allRows = computed(() => listRows(this.properties()));
  protected readonly rows = computed(() => this.sorts().reduce(sortListRows, this.allRows()));

  protected sortBy(sort: TableSort): void {
    const others = this.sorts().filter(({ active }) => active !== sort.active);
    this.sorts.set(sort.direction ? [...others, sort] : []);
  }
}
