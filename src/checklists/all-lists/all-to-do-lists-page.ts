import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { agentParams } from '~/ai/shared/agents';
import { BookJobService } from '~/booking/shared/book-job-service';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { titleCase } from '~/core/format/title-case';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { hexColor } from '~/core/util/hex-color';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { Address } from '~/models/address';
import type { ToDoList } from '~/models/to-do-list';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { AddressesService } from '~/properties/shared/addresses-service';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { buildAddressName, onlyProperty } from '~/properties/shared/property-names';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import type { FilterGroup } from '~/ui-kit/layout/filter-tree/filter-group';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { checklistExample } from '../checklist-example';
import { serviceName } from '../defaults/service-choices';
import { LastOpenList } from '../last-open-list';
import { ToDosProvider } from '../shared/to-dos-provider';
import { ToDosOnboardingComponent } from '../to-dos/to-dos-onboarding-component';
import { buildRow, COLUMNS, type ListRow, searchRows } from './list-rows';

const AGENT = agentParams('job_quality_agent');
const SHORTEST_SEARCH = 2;

/** The account's checklists. Parameter: `backPage`, to which the back arrow of a phone leads. */
@Component({
  selector: 'app-all-to-do-lists-page',
  imports: [
    AboutThisPageComponent,
    AgentButtonComponent,
    CardButtonComponent,
    CardComponent,
    EmptyListComponent,
    FilterChipsComponent,
    FilterTreeComponent,
    ImageComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    NeedsPropertyComponent,
    PageHeaderComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TableComponent,
    ToDosOnboardingComponent,
    WrapperComponent,
  ],
  templateUrl: './all-to-do-lists-page.html',
  styleUrl: './all-to-do-lists-page.scss',
})
export class AllToDoListsPage {
  private readonly params = inject(PageParams);
  private readonly toDos = inject(ToDosProvider);
  private readonly lastOpen = inject(LastOpenList);
  private readonly client = inject(ClientService);
  private readonly addresses = inject(AddressesService);
  private readonly bookJob = inject(BookJobService);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly queries = inject(QueryClient);
  private readonly viewer = inject(Viewer);
  protected readonly window = inject(WindowService);

  protected readonly backPage = this.params.get('backPage') === 'overview' ? 'overview' : 'more';
  protected readonly columns = COLUMNS;

  // On a phone, keeps the search for people who come back from a list.
  protected readonly search = signal(this.params.get<string>('search') ?? '');
  protected readonly filters = signal<{ propertyName: number[] }>({ propertyName: [] });

  protected readonly example = checklistExample();

  private readonly properties = query(() => this.client.properties);
  private readonly services = query(() => this.bookJob.allRequiredTeamServices);
  private readonly examples = query(() => this.example()?.checklists() ?? null);
  protected readonly lists = pagedQuery(
    () => (this.example() ? null : this.toDos.getAllToDoLists(this.chosenProperties())),
    { keepPrevious: true },
  );
  protected readonly reads = together(this.properties, this.services, this.examples, this.lists);

  protected readonly isAgentEnabled = agentEnabled(AGENT.flow);

  protected readonly filterGroups = computed((): FilterGroup<'propertyName'>[] => [
    {
      key: 'propertyName',
      name: 'Properties',
      image: 'assets/svg/home.svg',
      items: (this.properties.data() ?? []).map((property) => ({
        name: titleCase(buildAddressName(property)),
        value: property.id,
        color: hexColor(property.color),
      })),
    },
  ]);

  protected readonly rows = computed(() => this.rowsOf(this.examples.data() ?? this.lists.data()));
  protected readonly isSearching = computed(() => this.search().length >= SHORTEST_SEARCH);
  /** A search goes through all lists, also those that the table has not reached yet. */
  protected readonly searched = query(
    () => (this.isSearching() ? this.toDos.listsAt(this.chosenProperties()) : null),
    { keepPrevious: true },
  );
  protected readonly currentRows = computed(() => {
    const rows = this.rows() ?? [];
    return this.isSearching() ? searchRows(this.rowsOf(this.searched.data()) ?? rows, this.search()) : rows;
  });
  /** The property for which the account is asked to make its first checklist. */
  protected readonly promptAddressId = computed(() => {
    const hasNone = !this.rows()?.length && !this.chosenProperties().length;
    return hasNone && this.window.isDesktopRes ? (this.currentProperty()?.id ?? null) : null;
  });

  private readonly table = viewChild<TableComponent<ListRow>>(TableComponent);

  protected goToToDoList({ list }: ListRow): void {
    const addressId =
      onlyProperty(this.chosenProperties()) ??
      onlyProperty(list.address_ids ?? []) ??
      this.viewer.propertyId();
    const property = this.properties.data()?.find(({ id }) => id === addressId);
    if (property) this.addresses.setCurrentAddress(property);
    this.lastOpen.remember(list.id);
    this.params.set({ search: this.search() });
    void this.panel.navigateTo('to-dos', { taskListId: list.id, addressId: property?.id }, { only: true });
  }

  protected goToDefaultSettingsPage(): void {
    void this.panel.navigateTo('list-settings', {}, { only: true });
  }

  protected goToAddToDoList(): void {
    void this.panel.navigateTo('add-to-dos-list', { hasToDoLists: true }, { only: true, inPanel: true });
  }

  protected goToAgentPage(): void {
    void this.panel.navigateTo('agent', { ...AGENT }, { only: true });
  }

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (!table) return this.util.showError(NO_DATA_TO_EXPORT);
    const overlay = this.util.showLoading('Preparing export...');
    try {
      const rows = this.rowsOf(await this.queries.fetch(this.toDos.listsAt(this.chosenProperties()))) ?? [];
      await table.exportCsv(this.isSearching() ? searchRows(rows, this.search()) : rows);
    } catch (error) {
      this.util.showError(errorMessage(error));
    } finally {
      overlay.dismiss();
    }
  }

  private rowsOf(lists: readonly ToDoList[] | undefined): ListRow[] | undefined {
    const [properties, services] = [this.properties.data(), this.services.data()];
    if (!lists || !properties || !services) return undefined;
    const names = {
      properties: new Map(properties.map((property) => [property.id, buildAddressName(property)])),
      services: new Map(services.map((service) => [service.key, serviceName(service)])),
    };
    return lists.map((list) => buildRow(list, names));
  }

  private currentProperty(): Address | undefined {
    const properties = this.properties.data();
    return properties?.find(({ id }) => id === this.viewer.propertyId()) ?? properties?.[0];
  }

  /** Leaves out properties that nobody can untick: phones show no filter, and a deleted property has no chip. */
  private chosenProperties(): number[] {
    const chosen = this.window.isDesktopRes ? this.filters().propertyName : [];
    return chosen.filter((id) => this.properties.data()?.some((property) => property.id === id));
  }
}
