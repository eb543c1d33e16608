import { Component, computed, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PaginatorComponent, type Paging } from '~/ui-kit/layout/paginator/paginator-component';
import { ConciergeApiService } from '../../shared/concierge-api-service';
import { CONCIERGE_TASK, ticketOf } from '../../shared/tickets';
import { ItemRowComponent } from '../item-row-component';
import { ConciergeFilterComponent } from './concierge-filter-component';
import type { ConciergeItemsParams } from './items-params';
import { ALL_ITEMS, FIRST_PAGE, listFilter } from './list-filter';

/** A list of open items, in pages. The person's choices stay in the page's parameters. */
@Component({
  selector: 'app-concierge-item-list',
  imports: [
    ConciergeFilterComponent,
    EmptyListComponent,
    ItemRowComponent,
    LoadErrorComponent,
    PaginatorComponent,
  ],
  template: `
    <app-concierge-filter
      [buttonTitle]="isActions() ? 'Add Action' : 'Add Request'"
      [search]="search()"
      [period]="period()"
      (searchChange)="params.set({ search: $event, paging: undefined })"
      (periodChange)="params.set({ period: $event, paging: undefined })"
      (addItem)="open({ isAddingItem: true })"
    />
    @if (items.data(); as page) {
      <div class="close" [attr.aria-busy]="items.fetching()">
        @for (item of rows(); track item.id) {
          <app-concierge-item-row [item]="item" (chosen)="open({ selectedItem: item.id })" />
        } @empty {
          <vesk-empty-list [text]="page.rows.length ? 'No results' : 'Nothing pending'" />
        }
      </div>
      <vesk-paginator
        [paging]="paging()"
        [total]="search() ? found().length : page.total"
        (pagingChange)="params.set({ paging: $event })"
      />
    } @else {
      <vesk-load-error [query]="properties.pending() ? properties : items" />
    }
  `,
  styleUrl: '../requests.scss',
  host: { class: 'fields' },
})
export class ItemListComponent {
  private readonly client = inject(ClientService);
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly panel = inject(RightSidePanelService);
  protected readonly params = inject(PageParams);

  readonly type = input<string | null>();

  protected readonly isActions = computed(() => this.type() === CONCIERGE_TASK);
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly paging = computed(() => this.params.get<Paging>('paging') ?? FIRST_PAGE);
  protected readonly period = computed(() => this.params.get<DateRange>('period'));

  protected readonly properties = query(() => this.client.properties);
  protected readonly items = query(
    () => {
      // Waits for the properties, whose time zones decide what today is.
      if (this.period() && this.properties.pending()) return null;
      const paging = this.search() ? ALL_ITEMS : this.paging();
      const choices = { paging, period: this.period(), properties: this.properties.data() };
      return this.conciergeApi.getConciergeItems(listFilter(this.type(), choices));
    },
    { keepPrevious: true },
  );

  protected readonly found = computed(() => {
    const wanted = this.search().toLowerCase();
    const rows = this.items.data()?.rows ?? [];
    return wanted ? rows.filter((item) => ticketOf(item)?.subject.toLowerCase().includes(wanted)) : rows;
  });
  protected readonly rows = computed(() => {
    const { page, perPage } = this.paging();
    // A search reads all items, so one page is cut out here, also for a moment after the search was cleared.
    const start = this.search() ? (page - 1) * perPage : 0;
    return this.found().slice(start, start + perPage);
  });

  /** Adds a step to the history, so that going back shows the list. */
  protected open(values: ConciergeItemsParams): void {
    void this.panel.navigateTo('concierge-items', { type: this.type(), ...values });
  }
}
