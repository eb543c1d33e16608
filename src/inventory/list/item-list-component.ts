import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { type PagedSource, pagedQuery } from '~/core/data/paged-query';
import { query, type Query } from '~/core/data/query';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import { isRunningLow, type RoomObject } from '~/models/room-object';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { AboutThisPageService } from '~/onboarding/shared/about-this-page-service';
import { NeedsPropertyComponent } from '~/properties/shared/needs-property-component';
import { PropertyNeed } from '~/properties/shared/property-need';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { SearchInputComponent } from '~/ui-kit/elements/search-input/search-input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { AssetsQueriesService } from '../assets-queries-service';
import type { ItemFilter } from '../shared/genome-service';
import { type ItemRow, itemRow, type RowActions } from '../shared/item-rows';
import { TypedQuantities } from './typed-quantities';

export interface ItemListKind {
  title: string;
  addText: string;
  /** Shown if there is no property to add an item to. */
  noProperty: string;
  intro: 'restocking' | 'maintenance';
  consumable: boolean;
  /** The widths of the columns on a phone, where the table must not scroll sideways. */
  narrowWidths: string;
}

export interface Narrowing {
  addressId?: number;
  lowOnly?: boolean;
}

const SHORTEST_SEARCH = 2;
const FAILURE_TIME = 10_000;

/**
 * The items of all properties in one table, with search and export. The restocking page and the assets page add only
 * their columns and where they lead. `search` stays in the page's parameters.
 */
@Component({
  selector: 'app-item-list',
  imports: [
    AboutThisPageComponent,
    BottomNavComponent,
    EmptyListComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    NeedsPropertyComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SearchInputComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './item-list-component.html',
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ItemListComponent {
  private readonly params = inject(PageParams);
  private readonly assetsQueries = inject(AssetsQueriesService);
  private readonly client = inject(ClientService);
  private readonly aboutThisPage = inject(AboutThisPageService);
  private readonly viewer = inject(Viewer);
  private readonly navCtrl = inject(CustomNavController);
  private readonly propertyNeed = inject(PropertyNeed);
  private readonly util = inject(UtilService);
  private readonly panel = inject(RightSidePanelService);
  protected readonly window = inject(WindowService);

  readonly kind = input.required<ItemListKind>();
  readonly columns = input.required<string[]>();
  readonly backPage = input('more');
  readonly narrowing = input<Narrowing>({});
  readonly opened = output<ItemRow>();

  private readonly table = viewChild<TableComponent<ItemRow>>(TableComponent);

  private readonly own = pagedQuery(() =>
    this.aboutThisPage.isShown(this.kind().intro)
      ? this.assetsQueries.list({ consumable: this.kind().consumable })
      : null,
  );
  /** Whether an example introduces the page, since there are no items. */
  protected readonly isDemo = computed(() => this.own.data()?.length === 0);
  protected readonly search = computed(() => this.params.get<string>('search') ?? '');
  protected readonly searchTerm = computed(() => {
    const text = this.search().toLowerCase();
    return text.length < SHORTEST_SEARCH ? undefined : text;
  });
  private readonly filter = computed((): ItemFilter => ({
    consumable: this.kind().consumable,
    search: this.searchTerm(),
    address_id: this.narrowing().addressId,
  }));

  private readonly lowOnly = computed(() => !this.isDemo() && !!this.narrowing().lowOnly);
  private readonly properties = query(() => (this.isDemo() ? null : this.client.properties));
  protected readonly pages = pagedQuery(() => {
    if (this.isDemo()) return samplesOf(this.viewer.accountType() === 'company');
    return this.lowOnly() ? null : this.assetsQueries.list(this.filter());
  });
  // The back end has no filter for low stock, so all items are read.
  private readonly whole = query(() => (this.lowOnly() ? this.assetsQueries.whole(this.filter()) : null));
  protected readonly list = computed((): Query<readonly RoomObject[]> =>
    this.lowOnly() ? this.whole : this.pages,
  );
  /** Keeps the rows while a search is being read, or has failed. Examples are not kept. */
  private readonly items = linkedSignal<
    { isDemo: boolean; items?: readonly RoomObject[] },
    readonly RoomObject[] | undefined
  >({
    source: () => ({ isDemo: this.isDemo(), items: this.list().data() }),
    computation: ({ isDemo, items }, previous) =>
      items ?? (previous?.source.isDemo === isDemo ? previous.value : undefined),
  });
  protected readonly quantities = new TypedQuantities(this.list);

  private readonly colors = computed(
    () => new Map(this.properties.data()?.map(({ id, color }) => [id, color])),
  );
  protected readonly rows = computed(() => {
    const items = this.items();
    return items && this.buildRows(items);
  });

  constructor() {
    effect(() => {
      const error = this.list().error();
      if (!error) return;
      untracked(() => {
        if (this.rows()) this.showFailure(error);
        // Not translated: for the console.
        else if (this.kind().consumable) console.error('Error loading inventory page:', error);
      });
    });
  }

  protected async goToAddRoomItemPage(): Promise<void> {
    const { consumable: showConsumables, noProperty } = this.kind();
    if (this.viewer.hasProperties() === false) await this.propertyNeed.tell(noProperty);
    else await this.panel.navigateTo('add-item', { showAddressSelect: true, showConsumables });
  }

  protected updateSearch(search: string): void {
    this.params.set({ search: search || undefined });
    this.table()?.scrollTo(0);
  }

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (!table) return this.util.showError(NO_DATA_TO_EXPORT);
    const loading = this.util.showLoading('Preparing export...');
    try {
      await table.exportCsv(
        this.buildRows(await this.assetsQueries.getAssets(this.filter(), this.pages.total())),
      );
    } catch (error) {
      this.showFailure(error);
    } finally {
      loading.dismiss();
    }
  }

  private buildRows(items: readonly RoomObject[]): ItemRow[] {
    const actions: RowActions = {
      colorOf: (addressId) => this.colors().get(addressId),
      openProperty: (addressId) => void this.navCtrl.navigateForward(overviewPath(addressId)),
      saveQuantity: ({ id }, field, value) => this.quantities.save(id, field, value),
    };
    const shown = this.lowOnly() ? items.filter(isRunningLow) : items;
    return shown.map((item) => itemRow(this.quantities.apply(item), actions));
  }

  private showFailure(error: unknown): void {
    this.util.showError(errorMessage(error), FAILURE_TIME);
  }
}

/** All examples on one page. */
function samplesOf(isCompany: boolean): PagedSource<RoomObject> {
  return {
    key: ['room-objects', 'samples', isCompany],
    perPage: Infinity,
    fetch: async () => {
      const { DEMO_COMPANY_ITEMS, DEMO_HOME_ITEMS } = await import('./sample-items');
      return { rows: isCompany ? DEMO_COMPANY_ITEMS : DEMO_HOME_ITEMS, total: null };
    },
  };
}
