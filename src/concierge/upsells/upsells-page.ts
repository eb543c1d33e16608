import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { agentParams } from '~/ai/shared/agents';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { errorMessage } from '~/core/http/api-error';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { translate } from '~/core/translation/translation-service';
import { hexColor } from '~/core/util/hex-color';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { pageExample } from '~/onboarding/shared/demo-data/page-example';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { onlyProperty, searchProperties } from '~/properties/shared/property-names';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import type { TableSort } from '~/ui-kit/layout/table/table-sort';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ConciergeQueries } from '../shared/concierge-queries';
import { DEMO_NAMES } from './demo-names';
import { ReservationLabels } from './reservation-labels';
import { COLUMNS, type UpsellNames, buildRow, searchRows, sortUpsells } from './upsell-rows';

const AGENT = agentParams('upsells_agent');
const TOAST_MS = 3000;

/** Lists the open requests of guests for extras, such as a late check-out. */
@Component({
  selector: 'app-upsells-page',
  imports: [
    AboutThisPageComponent,
    AgentButtonComponent,
    EmptyListComponent,
    ErrorMessageComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    NeedsPropertyComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TableComponent,
    WrapperComponent,
  ],
  templateUrl: './upsells-page.html',
})
export class UpsellsPage {
  private readonly params = inject(PageParams);
  private readonly conciergeQueries = inject(ConciergeQueries);
  private readonly client = inject(ClientService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  protected readonly window = inject(WindowService);

  /**
   * A phone has room for two columns: the request stands below its property, and the reservation's days one below the
   * other.
   */
  protected readonly columns = computed(() =>
    this.window.isDesktopRes ? COLUMNS : COLUMNS.filter((column) => column !== 'Request'),
  );
  protected readonly columnTemplate = computed(() =>
    this.window.isDesktopRes
      ? 'minmax(0, 6fr) minmax(0, 6fr) minmax(0, 5fr) 50px'
      : 'minmax(0, 1fr) 142px 30px',
  );

  // Keeps the search for people who come back from an upsell on a phone.
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  private readonly sort = signal<TableSort>({ active: '', direction: '' });

  protected readonly example = pageExample('upsells');
  private readonly properties = query(() => this.client.properties);
  private readonly examples = query(() => this.example()?.upsells() ?? null);
  protected readonly upsells = pagedQuery(() => (this.example() ? null : this.conciergeQueries.upsells()));
  protected readonly reads = together(this.properties, this.examples, this.upsells);
  private readonly labels = new ReservationLabels(this.upsells.data);

  /** Why the shown rows could not be read again. */
  protected readonly reloadError = computed(() => {
    const error = this.upsells.error();
    return error && !this.upsells.moreError() ? errorMessage(error) : '';
  });

  protected readonly isAgentEnabled = agentEnabled(AGENT.flow);

  protected readonly rows = computed(() => {
    const items = this.examples.data() ?? (this.properties.data() && this.upsells.data());
    const properties = new Map(this.properties.data()?.map((property) => [property.id, property]));
    const names: UpsellNames = {
      property: (id) => properties.get(id)?.address_name || translate('Property #{id}', { id }),
      color: (id) => hexColor(properties.get(id ?? 0)?.color),
      reservation: (id) => this.labels.of(id),
      checkIn: (id) => this.labels.startOf(id),
      ...(this.example() && DEMO_NAMES),
    };
    return items?.map((item) => buildRow(item, names));
  });
  protected readonly currentRows = computed(() =>
    sortUpsells(searchRows(this.rows() ?? [], this.search()), this.sort()),
  );
  protected readonly shownRows = computed<{ id: number }[]>(() =>
    this.window.isDesktopRes
      ? this.currentRows()
      : this.currentRows().map((row) => ({ ...row, Property: [row.Property, row.Request] })),
  );

  private readonly table = viewChild<TableComponent<{ id: number }>>(TableComponent);

  protected sortChanged({ active, direction }: TableSort): void {
    this.sort.set({ active, direction: direction || 'desc' });
  }

  protected clearSearch({ target }: Event): void {
    const box = target as HTMLInputElement;
    // Also drops a text that the box has not reported yet.
    box.value = '';
    box.dispatchEvent(new Event('input'));
    box.blur();
  }

  protected open(path: string, values: PageValues = {}): void {
    this.params.set({ search: this.search() });
    void this.panel.navigateTo(path, values, { only: true });
  }

  /** Proposes the property that the search names, unless the search also finds upsells of another. */
  protected addUpsell(): void {
    const found = searchProperties(this.properties.data() ?? [], this.search());
    const named = onlyProperty(found.map(({ id }) => id));
    const isAlone = this.currentRows().every(({ Property }) => Property.addressId === named);
    this.open('add-upsell', { addressId: isAlone ? named : undefined });
  }

  protected goToAgentPage(): void {
    this.open('agent', { ...AGENT });
  }

  protected async exportCSV(): Promise<void> {
    await this.labels.allRead();
    const rows = this.currentRows();
    if (!rows.length) this.util.showError('No upsells data to export', TOAST_MS);
    else if (await this.table()?.exportCsv(rows))
      this.util.showSuccess(translate('Exporting {count} upsells to CSV', { count: rows.length }), TOAST_MS);
  }
}
