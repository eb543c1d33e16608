/*
 * Lists the account's pros, with search, filters, sorting and a CSV export. Data runs through a
 * chain of computed values: properties, categories and pros become rows, the rows are sorted, and
 * the sorted rows are searched and filtered into what is shown and exported. While an example is
 * present, its data takes the place of the account's, and opening a pro does nothing. The search
 * and the filters are written back to the page's parameters before a pro is opened, and are read
 * from there when the page is created.
 */
import { agentParams } from '~/ai/shared/agents';
import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { pageExample } from '~/onboarding/shared/demo-data/page-example';
import { AddressesService } from '~/properties/shared/addresses-service';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { DropDownMenuComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-component';
import { DropDownMenuItemComponent } from '~/ui-kit/layout/drop-down-menu/drop-down-menu-item-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import type { TableRow } from '~/ui-kit/layout/table/table-cell';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import type { TableSort } from '~/ui-kit/layout/table/table-sort';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { ProsService } from '../shared/pros-service';
import {
  applyFilters,
  buildFilterItems,
  buildRows,
  COLUMNS,
  exportedRow,
  listToOpen,
  type MyProsRow,
  type ProFilters,
  sortPros,
} from './my-pros-rows';
import { type ChipList, ProSummaryComponent } from './pro-summary-component';

/**
 * Given as `backPage` to the pages opened from here, so it has to stay equal to this page's route.
 */
const PATH = 'my-pros';
/**
 * One set of parameters serves both the check whether the agent is enabled and the opening of its
 * page, so the two can't drift apart.
 */
const ADDED_AGENT = agentParams('my_pros_agent');

/** All pros of the account, with their properties, services and jobs. */
@Component({
  selector: 'app-my-pros-page',
  imports: [
    AboutThisPageComponent,
    AgentButtonComponent,
    AlertComponent,
    DropDownMenuComponent,
    DropDownMenuItemComponent,
    FilterChipsComponent,
    FilterTreeComponent,
    LoadErrorComponent,
    NeedsPropertyComponent,
    PageHeaderComponent,
    ProSummaryComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './my-pros-page.html',
  styleUrl: '../card-list.scss',
})
export class MyProsPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly prosService = inject(ProsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  protected readonly viewer = inject(Viewer);
  protected readonly window = inject(WindowService);

  protected readonly example = pageExample('pros');

  /**
   * An example goes before the account's own data, here and for the pros, so the rows never mix
   * the two.
   */
  private readonly properties = query(() => this.example()?.properties() ?? this.client.properties);
  private readonly categories = query(() => this.prosService.serviceCategories);
  /**
   * False while the properties are unread, since undefined is not 0. Just a list that was read and
   * is empty counts as having none.
   */
  private readonly hasNoProperty = computed(() => this.properties.data()?.length === 0);
  private readonly pros = query(() => {
    // Until the properties are read, the device may know whether there are any.
    const hasProperties = this.properties.data()?.length ?? this.viewer.hasProperties();
    // A count of 0 gives no source, so an account without properties causes no read of pros.
    // `allPros` has to allow for that.
    return this.example()?.pros() ?? (hasProperties ? this.prosService.all : null);
  });
  protected readonly reads = together(this.properties, this.categories, this.pros);
  protected readonly isAgentEnabled = agentEnabled(ADDED_AGENT.flow);

  // The page's parameters keep the search and the filters: on a phone, opening a pro ends this page.
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  protected readonly filters = signal(
    this.params.get<ProFilters>('filters') ?? { property: [], service: [] },
  );
  /**
   * No active column leaves the rows in the order in which the pros were read.
   */
  protected readonly sort = signal<TableSort>({ active: '', direction: '' });
  /**
   * Maps a row's id to the lists opened for that pro. An id without an entry has none open.
   */
  protected readonly expanded = signal<Partial<Record<number, readonly ChipList[]>>>({});

  protected readonly allPros = computed(() => {
    const [properties, categories] = [this.properties.data(), this.categories.data()];
    // Without properties the pros are never read and would stay undefined, so an empty list stands
    // in for them and the page can come to a result.
    const pros = this.hasNoProperty() ? [] : this.pros.data();
    // Undefined until all three reads have data. Empty arrays are truthy, so an account with no
    // pros still gets an empty list of rows and not undefined.
    return pros && properties && categories && buildRows(pros, properties, categories);
  });
  /**
   * Built from all rows and not from the shown ones; otherwise ticking one name would remove the
   * others from the choice.
   */
  protected readonly filterGroups = computed(() => buildFilterItems(this.allPros() ?? []));
  /**
   * Sorting comes before the search and the filters and does not depend on them, so typing in the
   * search reuses the sorted rows.
   */
  private readonly sorted = computed(() => sortPros(this.allPros() ?? [], this.sort()));
  protected readonly shownPros = computed(() =>
    applyFilters(this.sorted(), this.search(), this.offeredFilters()),
  );
  /**
   * The ticked filters that apply: none on a wide window, which offers no filters, and none for a name that no longer
   * exists, since it could not be unticked.
   */
  private readonly offeredFilters = computed((): ProFilters => {
    // The ticks themselves stay in `filters`, so they apply again when the window gets narrow.
    if (this.window.isDesktopRes) return { property: [], service: [] };
    const offered = this.filterGroups().flatMap(({ key, items }) =>
      items.map(({ value }) => `${key}:${value}`),
    );
    // The key is part of the compared text, as in `property:Loft`, so a property and a service of
    // the same name are not taken for each other.
    const ticked = (key: keyof ProFilters) =>
      this.filters()[key].filter((name) => offered.includes(`${key}:${name}`));
    return { property: ticked('property'), service: ticked('service') };
  });

  protected readonly columns = COLUMNS;
  private readonly table = viewChild<TableComponent<TableRow>>(TableComponent);
  /**
   * A wide window gets no cards, so no work is spent on rows for them there.
   */
  protected readonly cards = rowsInSight(
    computed(() => (this.window.isDesktopRes ? [] : this.shownPros())),
    { wide: 190, narrow: 190 },
  );

  protected expand({ id }: MyProsRow, lists: readonly ChipList[]): void {
    // Replaces this pro's entry and keeps the others. A new object is needed, because a signal
    // given the same object back would not tell its readers.
    this.expanded.update((expanded) => ({ ...expanded, [id]: lists }));
  }

  protected goToPro({ pro }: MyProsRow): void {
    if (this.example()) return;
    // With property 2 current and a pro who works just at 1, the list names property 1, and that
    // becomes the current property before the page opens. A pro without places gives no property,
    // and the current one stays.
    const list = listToOpen(pro, this.viewer.propertyId());
    const property = this.properties.data()?.find(({ id }) => id === list.addressId);
    if (property && property.id !== this.viewer.propertyId()) this.addresses.setCurrentAddress(property);
    // Has to come before the navigation, which may end this page and its signals with it.
    this.params.set({ search: this.search(), filters: this.filters() });
    void this.panel.navigateTo(`my-pro/${pro.id}`, { ...list, backPage: PATH });
  }

  protected goToFindNewPro(): void {
    // Without a selected property the page opens with no address at all, rather than with an empty
    // one.
    const id = this.client.getSelectedAddressId(this.properties.data() ?? []);
    void this.panel.navigateTo('browse-pros', id ? { address: { id } } : {}, { only: true });
  }

  protected goToAddProAllAddresses(): void {
    void this.panel.navigateTo('add-pro', { noAddressSelected: true });
  }

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    // Exports the rows as shown, in their order and after search and filters. Without a table in
    // the view there is nothing to export with, and the user is told so.
    if (table) await table.exportCsv(this.shownPros().map(exportedRow));
    else this.util.showError(NO_DATA_TO_EXPORT);
  }

  protected goToProSettings(): void {
    void this.navCtrl.navigateForward('pro-settings');
  }

  protected goToProSearchAgentPage(): void {
    void this.navCtrl.navigateForward('pro-search-agent', { backPage: PATH });
  }

  protected goToAgentPage(): void {
    // The spread hands over a copy, so the shared constant can't be changed by what is done with
    // the parameters.
    void this.panel.navigateTo('agent', { ...ADDED_AGENT }, { only: true });
  }
}
