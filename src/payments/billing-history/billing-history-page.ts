import { Component, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { PropertyFilterComponent } from '~/properties/shared/property-filter-component';
import { privatePros } from '~/pros/shared/pro-filters';
import { ProsService } from '~/pros/shared/pros-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { FilterComponent } from '~/ui-kit/elements/filter/filter-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { rowsInSight } from '~/ui-kit/layout/rows-in-sight/rows-in-sight';
import { listText } from '../billing-row/billing-lines';
import { BillingRowComponent } from '../billing-row/billing-row-component';
import {
  type BillingRow,
  newestFirst,
  pendingCharges,
  totalPendingCharges,
  withoutSecret,
} from '../billing-row/billing-rows';
import { AccountBillingService, withPaymentMethods } from '../shared/account-billing-service';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';
import { CreditSummaryComponent } from './credit-summary-component';

export interface BillingHistoryParams {
  backPage?: string;
  /** Whether to open with the history of the pro `proId`. */
  cameFromMyProPage?: boolean;
  proId?: number;
  proName?: string;
  proTeamId?: number;
  /** The filters, once the person has chosen any. */
  selectedProId?: number;
  addressIds?: readonly number[];
}

/** The pro filter's option for the history with the platform itself. */
const PLATFORM = 0;

/** Shows the account's credit and where its money went, with the platform or with a private pro. */
@Component({
  selector: 'app-billing-history-page',
  imports: [
    BillingRowComponent,
    CardComponent,
    CreditSummaryComponent,
    FilterComponent,
    LoadErrorComponent,
    PageComponent,
    PropertyFilterComponent,
    TextComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './billing-history-page.html',
  styleUrls: ['../shared/money-page.scss', './billing-history-page.scss'],
})
export class BillingHistoryPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);
  private readonly billing = inject(AccountBillingService);
  private readonly prosService = inject(ProsService);
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly isAdmin = inject(Viewer).isAdmin;

  private readonly values = computed(() => this.params.all() as BillingHistoryParams);
  private readonly openedProId = (this.values().cameFromMyProPage && this.values().proId) || PLATFORM;
  protected readonly backPage = this.openedProId
    ? `my-pro/${this.openedProId}`
    : (this.values().backPage ?? 'more');
  protected readonly proId = computed(() => this.values().selectedProId ?? this.openedProId);
  protected readonly addressIds = computed(() => this.values().addressIds ?? []);

  private readonly me = query(() => this.client.me);
  private readonly settings = query(() => (this.openedProId ? null : this.client.settings));
  private readonly methods = query(() => this.provider.methods);
  private readonly properties = query(() => this.client.properties);
  private readonly pros = query(() => this.prosService.all);
  protected readonly showBilling = computed(
    () => !!this.openedProId || this.settings.data()?.billing?.hide_billing_history === 'false',
  );
  private readonly charges = query(() =>
    this.showBilling() && !this.openedProId ? this.billing.customerCharges : null,
  );

  private readonly ownPros = computed(() => privatePros(this.pros.data() ?? []));
  private readonly pro = computed(() => this.pros.data()?.find(({ id }) => id === this.proId()));
  protected readonly proName = computed(() => this.pro()?.name ?? this.values().proName);
  protected readonly proIds = computed(() => this.ownPros().map(({ id }) => id));
  protected readonly proFilterItems = computed(() => {
    const pros = this.ownPros().map(({ id, first_name }) => ({ id, name: first_name }));
    if (this.openedProId && !this.proIds().includes(this.openedProId)) {
      pros.push({ id: this.openedProId, name: this.values().proName ?? '' });
    }
    return [
      { value: PLATFORM, viewValue: 'VESK History' },
      ...pros.map(({ id, name }) => ({ value: id, viewValue: translate('{name} History', { name }) })),
    ];
  });

  protected readonly balance = query(() => {
    const isWanted = this.showBilling() || this.values().selectedProId === PLATFORM;
    return this.isAdmin() && !this.proId() && isWanted ? this.billing.balance : null;
  });
  protected readonly proBalance = query(() => {
    const teamId = this.proId() && (this.pro()?.main_team_id ?? this.values().proTeamId);
    return this.isAdmin() && teamId ? this.prosService.creditBalance(teamId) : null;
  });
  protected readonly history = query(() =>
    this.proId()
      ? this.prosService.billingHistory(this.proId(), this.addressIds())
      : this.billing.billingHistory(this.addressIds()),
  );

  protected readonly basics = together(
    this.me,
    this.settings,
    this.methods,
    this.properties,
    this.pros,
    this.charges,
  );
  protected readonly credit = together(this.balance, this.proBalance);
  protected readonly totalPending = computed(() => totalPendingCharges(this.charges.data() ?? []));

  private readonly billingHistory = computed((): BillingRow[] => {
    const received = this.history.data() ?? [];
    const methods = this.methods.data() ?? [];
    const { selectedProId, addressIds } = this.values();
    const items = withPaymentMethods(received, methods);
    if (this.proId()) return selectedProId || addressIds ? items : newestFirst(items);
    // Leaves out pending charges once the property filter is used: they have no property.
    return addressIds
      ? items
      : newestFirst([...items, ...pendingCharges(this.charges.data() ?? [], methods)]);
  });
  // A charge and a credit may share an id, so the key is the position.
  protected readonly rows = rowsInSight(this.billingHistory, {
    wide: 88,
    narrow: 104,
    keyOf: (_row, index) => index,
  });

  private readonly propertyNames = computed(
    () =>
      new Map(
        this.properties.data()?.map(({ id, address_name, address1 }) => [id, address_name || address1]),
      ),
  );
  protected readonly wording = (row: BillingRow) => listText(row, (id) => this.propertyNames().get(id));

  protected changePro(selectedProId: number): void {
    this.params.set({ selectedProId, addressIds: undefined });
  }

  protected changeAddress(addressIds: readonly number[]): void {
    this.params.set({ addressIds });
  }

  protected goToBillingItemHelp(row: BillingRow): Promise<void> {
    return this.panel.navigateTo('billing-item-help', { item: withoutSecret(row) });
  }
}
