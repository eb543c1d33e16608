/*
 * Lists services page by page under the chosen filters and writes new names, rates or limits to
 * the ticked services or, with none ticked, to every match. The filters and a count of updates
 * form the key of the paged query, so a change to either asks for a new list. Each service is
 * joined with its pro and property, from two separately read lists, to make a table row. A save
 * turns the filled fields into changes, settles which ids they apply to, and sends both through
 * `performSaveOperations`. That method then clears the selection and raises the count, which
 * brings the new values into the table.
 */
import { Component, computed, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { overviewPath } from '~/core/navigation/overview-path';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { centsOf } from '~/core/util/cents-of';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { Pro } from '~/models/pro';
import type { SelectItem } from '~/models/select-item';
import { nameLine } from '~/properties/shared/property-lines';
import { parseAddressList } from '~/properties/shared/property-names';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { EmptyListComponent } from '~/ui-kit/layout/empty-list/empty-list-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { AbbrLastNamePipe } from '~/ui-kit/layout/pipes/abbr-last-name-pipe';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { byId } from '../shared/pro-places';
import type { ProServiceSetting, ProSettingsFilters } from '../shared/pro-records';
import { ProsService } from '../shared/pros-service';

/**
 * Goes both to `pagedQuery` and to the request itself, so the two can't disagree on where a page
 * ends.
 */
const PER_PAGE = 25;
/** The page size when all services that match the filters are read at once. */
const MOST_PER_PAGE = 100;

/**
 * Apart from 'Select', each name is also a key of the objects that `rowsOf` builds. Rename a
 * column in both places.
 */
const COLUMNS = ['Select', 'Pro', 'Property', 'Service Name for Pro', 'Default Rate', 'Autopay Limit'];

/**
 * Lists the services of all private pros, and changes names, rates and limits of many services at a time. Parameter:
 * `addressFilter`, if the opener has narrowed the properties to choose from.
 */
@Component({
  selector: 'app-pro-settings-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    EmptyListComponent,
    ErrorMessageComponent,
    FilterComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    PageHeaderComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './pro-settings-page.html',
  styleUrl: './pro-settings-page.scss',
})
export class ProSettingsPage {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly pros = inject(ProsService);
  private readonly confirmService = inject(ConfirmService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  protected readonly backPage = this.params.get<string>('backPage') ?? 'my-pros';

  private readonly filters = signal<ProSettingsFilters>({});
  /**
   * An emptied filter counts as no filter: `{ address_ids: [] }` gives false, `{ address_ids: [5]
   * }` gives true.
   */
  protected readonly isFiltered = computed(() => {
    const { homekeeper_ids, address_ids, service_category_ids } = this.filters();
    return [homekeeper_ids, address_ids, service_category_ids].some((ids) => ids?.length);
  });
  /** Counts the updates: after each, the list begins anew at its first page. */
  private readonly updates = signal(0);
  private readonly allPros = query(() => this.pros.all);
  private readonly properties = query(() => this.client.properties);
  private readonly categories = query(() => this.pros.serviceCategories);
  protected readonly choices = together(this.allPros, this.properties, this.categories);
  /**
   * `fetch` uses the same `filters` object that stands in the key, so a page is stored under the
   * filters it was read with.
   */
  protected readonly services = pagedQuery(() => {
    const filters = this.filters();
    return {
      key: ['pros', 'settings', filters, this.updates()],
      perPage: PER_PAGE,
      fetch: (page) => this.pros.getAllProsSettings(PER_PAGE, page, filters),
    };
  });

  /**
   * Null until pros, properties and categories have all been read. An empty list passes the check,
   * so an account without pros still gets its choices, just with no pro among them.
   */
  protected readonly options = computed(() => {
    const [pros, properties, categories] = [
      this.allPros.data(),
      this.properties.data(),
      this.categories.data(),
    ];
    if (!pros || !properties || !categories) return null;
    return {
      pros: pros.map((pro) => ({ value: pro.id, viewValue: shortName(pro), isName: true })),
      properties: this.params.get<SelectItem<number>[]>('addressFilter') ?? parseAddressList(properties),
      categories: categories.map(({ id, name }) => ({ value: id, viewValue: name })),
    };
  });

  protected readonly columns = COLUMNS;
  /**
   * `rowsOf` also reads the pros and properties, so the rows are built again when those arrive
   * after the services.
   */
  protected readonly rows = computed(() => this.rowsOf(this.services.data()));
  private readonly table = viewChild(TableComponent);
  /**
   * An empty selection doesn't mean "nothing" to `saveSettings`: it means all services that match
   * the filters.
   */
  protected readonly selectedRows = signal<readonly { id: number }[]>([]);

  /**
   * An empty field means "leave this as it is". `changes()` decides which fields count as filled.
   */
  protected readonly submission = new Submission(
    new FormGroup({
      serviceName: new FormControl('', { nonNullable: true }),
      defaultRate: new FormControl('', { nonNullable: true }),
      autopayLimit: new FormControl('', { nonNullable: true }),
    }),
  );

  /**
   * With ticked rows this resolves when the save is over. Without them it resolves at once, while
   * the question may still be open.
   */
  protected readonly saveSettings = async () => {
    const changes = this.changes();
    if (!changes.length) return this.util.showWarning('Please fill in at least one field to update.');
    this.submission.error.set('');
    // The ids are taken at the moment of the press, so ticking other rows while the save runs
    // doesn't alter what is sent.
    const ticked = this.selectedRows().map(({ id }) => id);
    if (ticked.length) return this.performSaveOperations(changes, () => Promise.resolve(ticked));
    // Not awaited: while a button's action runs, the buttons of a question don't work.
    void this.updateAllThatMatch(changes);
  };

  constructor() {
    const window = inject(WindowService);
    // `untracked` keeps signals that the navigation reads from becoming dependencies of this
    // effect, which would navigate again whenever they changed.
    effect(() => {
      if (!window.isDesktopRes) untracked(() => void this.navCtrl.navigateBack('my-pros'));
    });
  }

  /** Clears the selection: services that a filter hides must not be changed unseen. */
  protected onFilterValueChange(change: ProSettingsFilters): void {
    this.clearSelection();
    // Merges, so a change to one filter keeps the others: `{ homekeeper_ids: [1] }` and then `{
    // address_ids: [5] }` leaves both set. The new object is what makes the signal notify its
    // readers.
    this.filters.update((filters) => ({ ...filters, ...change }));
  }

  /**
   * Exports all services that match the filters, not just the pages loaded so far, so they are
   * read again in larger pages.
   */
  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (!table) return this.util.showError(NO_DATA_TO_EXPORT);
    const overlay = this.util.showLoading('Preparing export...');
    try {
      // Without a known total, 100 is assumed, which makes `getAllThatMatch` read exactly one
      // page.
      const total = this.services.total() ?? MOST_PER_PAGE;
      await table.exportCsv(this.rowsOf(await this.getAllThatMatch(total, this.filters())));
    } catch (error) {
      this.util.showError(errorMessage(error));
    } finally {
      // Runs after a failure too, so the loading overlay can't stay on top of the error.
      overlay.dismiss();
    }
  }

  protected goToServiceRename(): void {
    void this.panel.navigateTo('service-rename');
  }

  /**
   * Gives undefined while no services are loaded. A missing or zero base price reads as "Priced
   * later", whereas a missing autopay limit reads as "$0".
   */
  private rowsOf(services: readonly ProServiceSetting[] | undefined) {
    // Keyed by main team, not by pro id, because a service's `key` is matched by team. While the
    // pros are unread the map is empty and the Pro cells stay undefined.
    const teams = new Map(this.allPros.data()?.map((pro) => [pro.main_team_id, pro]));
    const properties = byId(this.properties.data());
    return services?.map(({ id, key, address_id, name, prices, auto_pay_limit }) => {
      // The part of `key` before the first dot is the team id: a key of "12.7" looks up the pro
      // whose `main_team_id` is 12.
      const [pro, property] = [teams.get(Number(key.split('.')[0])), properties.get(address_id)];
      return {
        id,
        Pro: pro && { value: shortName(pro), action: () => this.goToProPage(pro, address_id) },
        Property: property && {
          value: nameLine(property),
          color: property.color,
          addressId: property.id,
          action: () => this.goToEditPropertyPage(address_id),
        },
        'Service Name for Pro': { value: serviceTitle(name) },
        'Default Rate': {
          value: prices.base_price ? dollars(prices.base_price) : translate('Priced later'),
        },
        'Autopay Limit': { value: dollars(auto_pay_limit) },
      };
    });
  }

  private goToProPage({ id }: Pro, addressId: number): void {
    void this.panel.navigateTo(`my-pro/${id}`, { addressId, backPage: 'pro-settings' });
  }

  private goToEditPropertyPage(id: number): void {
    void this.navCtrl.navigateForward(overviewPath(id));
  }

  /** A change for each filled field, in the order in which they are sent. */
  private changes(): Change[] {
    const { serviceName, defaultRate, autopayLimit } = this.submission.form.getRawValue();
    const name = serviceName.trim();
    const [price, auto_pay_limit] = [centsOf(defaultRate), centsOf(autopayLimit)];
    // Only null drops an amount, so 0 cents is still sent as a change. A name of nothing but
    // spaces trims to an empty string and is dropped. With the name " Mowing ", a rate of 4500
    // cents and a null limit, the result is `[{ name: 'Mowing' }, { price: 4500 }]`.
    return [
      ...(name ? [{ name }] : []),
      ...(price === null ? [] : [{ price }]),
      ...(auto_pay_limit === null ? [] : [{ auto_pay_limit }]),
    ];
  }

  private async updateAllThatMatch(changes: Change[]): Promise<void> {
    // Does nothing until the number of rows is known: the question names it.
    if (!this.services.data()) return;
    // Filters and total are fixed before the question is asked, so the update applies to the
    // filters the person agreed to, even if the signal changes meanwhile.
    const filters = this.filters();
    const n = this.services.total() ?? MOST_PER_PAGE;
    if (!n) return this.util.showWarning('No results');
    await this.confirmService.confirm({
      title: 'Update All That Match Filters',
      body: translate('Are you sure you want to update all that match filters? This will update {n} rows.', {
        n,
      }),
      backText: 'Cancel',
      confirmText: 'Update All That Match Filters',
      sameRowButtons: false,
      // The ids are read only after the person confirms. The success message counts these ids, so
      // its number can differ from the one in the question.
      confirmAction: () =>
        this.performSaveOperations(changes, async () =>
          (await this.getAllThatMatch(n, filters)).map(({ id }) => id),
        ),
    });
  }

  /**
   * Reads all pages at the same time. A total of 250 gives ceil(2.5) = 3 requests, for pages 1 to
   * 3; a total of 0 gives no request and an empty list. `Promise.all` keeps the pages in order,
   * and one failed request fails the whole read.
   */
  private async getAllThatMatch(total: number, filters: ProSettingsFilters): Promise<ProServiceSetting[]> {
    const pages = await Promise.all(
      Array.from({ length: Math.ceil(total / MOST_PER_PAGE) }, (_, index) =>
        this.pros.getAllProsSettings(MOST_PER_PAGE, index + 1, filters),
      ),
    );
    return pages.flatMap(({ rows }) => rows);
  }

  /**
   * Takes a function rather than a list of ids, so that a failure while reading them lands in the
   * same `catch` as a failed update.
   */
  private async performSaveOperations(changes: Change[], collectIds: () => Promise<number[]>): Promise<void> {
    try {
      const ids = await collectIds();
      // Reached when the matches counted for the question are gone by the time their ids are read.
      if (!ids.length) return this.util.showWarning('No results');
      // Passes one argument per change, each with the full list of ids: ids 4 and 9 with a name
      // and a price become `{ ids: [4, 9], name }` and `{ ids: [4, 9], price }`.
      await this.pros.batchUpdateProSettings(...changes.map((change) => ({ ids, ...change })));
      const n = ids.length;
      this.util.showSuccess(
        n === 1
          ? translate('Success! {n} service updated.', { n })
          : translate('Success! {n} services updated.', { n }),
      );
      // This and the next two steps run only after success. After a failure the selection and the
      // unsaved state of the form remain, so the same save can be tried again.
      this.submission.form.markAsPristine();
      this.clearSelection();
      this.updates.update((count) => count + 1);
    } catch (error) {
      this.submission.error.set(errorMessage(error));
    }
  }

  /**
   * The ticks are held twice, in the table and in `selectedRows`. Clear both, or a save could
   * still go to rows that no longer look ticked. The table may be absent, hence the `?.`.
   */
  private clearSelection(): void {
    this.table()?.clearSelection();
    this.selectedRows.set([]);
  }
}

/**
 * Each change holds a single field, since each is sent as an update of its own. Amounts are in
 * cents.
 */
type Change = { name: string } | { price: number } | { auto_pay_limit: number };

/**
 * The pipe is made with `new`, outside Angular's injection, so this works only while it needs no
 * injected service.
 */
const shortName = ({ name }: Pro) => new AbbrLastNamePipe().transform(name);

/**
 * Turns cents into dollars: 4500 gives "$45", and null gives "$0".
 */
const dollars = (cents: number | null) => `$${(cents ?? 0) / 100}`;
