import {
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { agentEnabled } from '~/ai/shared/agent-enabled';
import { agentParams } from '~/ai/shared/agents';
import { pagedQuery } from '~/core/data/paged-query';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { titleCase } from '~/core/format/title-case';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { onPageShown } from '~/core/navigation/page-visibility';
import { Viewer } from '~/core/session/viewer';
import { Handover } from '~/core/storage/handover';
import { displayLanguage, translate } from '~/core/translation/translation-service';
import { hexColor, NO_COLOR } from '~/core/util/hex-color';
import { UtilService } from '~/core/util/util-service';
import { WindowService } from '~/core/window/window-service';
import type { Invoice } from '~/models/invoice';
import { AboutThisPageComponent } from '~/onboarding/shared/about-this-page-component';
import { pageExample } from '~/onboarding/shared/demo-data/page-example';
import { propertyItems } from '~/properties/shared/property-names';
import { ProsService } from '~/pros/shared/pros-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { ROLLING_PERIOD_OPTIONS, rollingPeriod } from '~/ui-kit/elements/daterange/rolling-periods';
import { HeaderDatepickerComponent } from '~/ui-kit/elements/header-datepicker/header-datepicker-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { AgentButtonComponent } from '~/ui-kit/layout/agent-button/agent-button-component';
import { FilterChipsComponent } from '~/ui-kit/layout/filter-tree/filter-chips-component';
import type { FilterChange, FilterGroup } from '~/ui-kit/layout/filter-tree/filter-group';
import { FilterTreeComponent } from '~/ui-kit/layout/filter-tree/filter-tree-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoadMoreComponent } from '~/ui-kit/layout/load-more/load-more-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { sortBillsByJobDate } from '../bill-facts';
import { InvoicePaymentsService } from '../invoice-payments-service';
import type { AskedBill } from '../opened-bill';
import { billPath } from '../shared/bill-path';
import { type InvoiceFilters, InvoicesService } from '../shared/invoices-service';
import { BillCardsComponent } from './bill-cards-component';
import { abbrLastName, type BillRow, billRow, COLUMNS, exportedRow } from './bill-rows';

const AGENT = agentParams('bills_agent');
const ERROR_MS = 10_000;

interface Filters {
  /** At most one status. */
  status: readonly ('pending' | 'paid')[];
  pro: readonly number[];
  property: readonly number[];
  period: DateRange;
}

/** The bills that pros have sent, at first only the pending ones. Parameters: `addressId`, `backPage`. */
@Component({
  selector: 'app-bills-page',
  imports: [
    AboutThisPageComponent,
    AgentButtonComponent,
    AlertComponent,
    BillCardsComponent,
    FilterChipsComponent,
    FilterTreeComponent,
    HeaderDatepickerComponent,
    LoadErrorComponent,
    LoadMoreComponent,
    PageHeaderComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './bills-page.html',
})
export class BillsPage {
  private readonly invoices = inject(InvoicesService);
  private readonly payments = inject(InvoicePaymentsService);
  private readonly prosService = inject(ProsService);
  private readonly client = inject(ClientService);
  private readonly handover = inject(Handover);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  protected readonly window = inject(WindowService);
  private readonly table = viewChild(TableComponent);

  protected readonly columns = COLUMNS;
  protected readonly periods = ROLLING_PERIOD_OPTIONS;
  protected readonly example = pageExample('bills');
  private readonly addressId = computed(() => Number(this.params.get('addressId')) || null);
  protected readonly backPage = computed(
    () => this.params.get<string>('backPage') ?? (this.addressId() ? 'overview' : 'more'),
  );

  private readonly visits = signal(0);
  /** Filters start anew with every visit, and after a payment. */
  protected readonly filters = linkedSignal<Filters>(() => {
    this.visits();
    this.payments.lastPaidId();
    const addressId = this.addressId();
    const period = { customStringSelect: 'all_time' };
    return { status: ['pending'], pro: [], property: addressId ? [addressId] : [], period };
  });
  protected readonly dateForm = new FormGroup({
    customStringSelect: new FormControl<DateRange['customStringSelect']>('all_time'),
    start: new FormControl<DateRange['start']>(null),
    end: new FormControl<DateRange['end']>(null),
  });

  private readonly pros = query(() => this.prosService.all);
  private readonly properties = query(() => this.example()?.properties() ?? this.client.properties);
  private readonly colors = computed(
    () => new Map(this.properties.data()?.map(({ id, color }) => [id, hexColor(color)])),
  );
  protected readonly groups = computed<FilterGroup<'status' | 'pro' | 'property'>[]>(() => [
    {
      key: 'status',
      name: 'Status',
      image: 'assets/svg/flag.svg',
      items: [
        { name: translate('Pending'), value: 'pending' },
        { name: translate('Paid'), value: 'paid' },
      ],
    },
    {
      key: 'pro',
      name: 'Pro',
      image: 'assets/svg/person.svg',
      items: (this.pros.data() ?? []).map(({ id, name }) => ({
        name: titleCase(abbrLastName(name)),
        value: id,
      })),
    },
    {
      key: 'property',
      name: 'Property',
      image: 'assets/svg/home.svg',
      items: propertyItems(this.properties.data() ?? []).map(({ value, viewValue }) => ({
        name: titleCase(viewValue),
        value,
        color: this.colors().get(value) ?? NO_COLOR,
      })),
    },
  ]);
  /** The status usually has a chip, for which a phone has no room. */
  protected readonly chipGroups = computed(() =>
    this.groups().filter(({ key }) => this.window.isDesktopRes || key !== 'status'),
  );

  private readonly request = computed<InvoiceFilters>(() => {
    const { status, pro, property, period } = this.filters();
    const { from, until } = rollingPeriod(period, this.properties.data());
    return {
      status,
      team_ids: (this.pros.data() ?? []).filter(({ id }) => pro.includes(id)).map((row) => row.main_team_id),
      address_ids: property,
      jobs_since_date: from ?? undefined,
      jobs_until_date: until ?? undefined,
    };
  });
  protected readonly list = pagedQuery(() => (this.example() ? null : this.invoices.list(this.request())));
  protected readonly reads = together(this.list, this.pros, this.properties);
  private readonly examples = query(() => this.example()?.bills() ?? null);
  protected readonly bills = computed(() => {
    const bills = this.examples.data() ?? this.list.data();
    return bills && sortBillsByJobDate(bills);
  });

  /** Keeps the rows, so that a further page makes only new rows. */
  private readonly madeRows = computed(() => {
    displayLanguage();
    return { colors: this.colors(), rows: new WeakMap<Invoice, BillRow>() };
  });
  protected readonly rows = computed(() => {
    const { colors, rows } = this.madeRows();
    return (this.bills() ?? []).map((bill) => {
      const row = rows.get(bill) ?? this.rowOf(bill, colors);
      rows.set(bill, row);
      return row;
    });
  });
  protected readonly emptyMessage = computed(() => {
    const [status] = this.filters().status;
    return status ? { pending: 'No pending bills', paid: 'No paid bills' }[status] : 'No bills found';
  });

  protected readonly hasAgent = this.viewer.isRental;
  protected readonly isAgentEnabled = agentEnabled(AGENT.flow);

  constructor() {
    onPageShown(() => this.visits.update((count) => count + 1));
    effect(() => {
      const { customStringSelect, start = null, end = null } = this.filters().period;
      untracked(() => this.dateForm.setValue({ customStringSelect, start, end }));
    });
    effect(() => {
      this.visits();
      const asked = this.example() ? null : this.handover.take<AskedBill>('bills');
      if (asked) untracked(() => this.open(`bill/${encodeURIComponent(asked.invoiceId)}`));
    });
  }

  protected keepOneStatus({ key, value, isTicked }: FilterChange): void {
    if (key !== 'status' || !isTicked) return;
    this.filters.update((filters) => ({ ...filters, status: filters.status.filter((one) => one === value) }));
  }

  protected selectPeriod(period: DateRange): void {
    this.filters.update((filters) => ({ ...filters, period }));
  }

  protected goToInvoicePage(bill: Invoice): void {
    this.open(billPath(bill));
  }

  protected goToAgentPage(): void {
    this.open('agent', { ...AGENT });
  }

  protected open(path: string, values = {}): void {
    void this.panel.navigateTo(path, values, { only: true });
  }

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (!table) return this.util.showError(NO_DATA_TO_EXPORT);
    const overlay = this.util.showLoading('Preparing export...');
    try {
      const bills = await this.invoices.getAllInvoicesPaginated(this.request());
      await table.exportCsv(sortBillsByJobDate(bills).map(exportedRow));
    } catch (error) {
      this.util.showError(errorMessage(error), ERROR_MS);
    } finally {
      overlay.dismiss();
    }
  }

  private rowOf(bill: Invoice, colors: Map<number, string | null>): BillRow {
    const row = billRow(bill);
    const addressId = bill.items.at(0)?.service_details?.address?.id;
    const proId = bill.homekeeper_data?.id;
    const property = addressId && {
      addressId,
      color: colors.get(addressId) ?? NO_COLOR,
      action: () => void this.navCtrl.navigateForward(overviewPath(addressId)),
    };
    const pro = proId && { action: () => this.open(`my-pro/${proId}`, { addressId }) };
    return { ...row, Property: { ...row.Property, ...property }, Pro: { ...row.Pro, ...pro } };
  }
}
