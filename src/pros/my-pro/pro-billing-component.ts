/*
 * Reads what a private pro is owed and has proposed, and opens the pages for paying, bills and
 * proposals. The reads go through `ofTeam`, which turns the pro's team into a source, or into none
 * for a pro who is not private. Pages that need to know the pro are opened through `open`, which
 * adds the pro and team ids; a single bill or proposal is found by its path alone.
 */
import { Component, computed, inject, input } from '@angular/core';
import { billPath } from '~/bills/shared/bill-path';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { ProposalsService } from '~/bills/shared/proposals-service';
import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { nameOf } from '~/core/format/name-of';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import type { PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Invoice } from '~/models/invoice';
import type { ProDetail } from '~/models/pro';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { ProsService } from '../shared/pros-service';

/** With at least this many pending bills, the card also links to all of them. */
const MANY_BILLS = 10;

/** The cards about money on a pro's page: balance and bills of a private pro, and proposals. */
@Component({
  selector: 'app-pro-billing',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    ParseDateTimePipe,
    ServiceTitlePipe,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './pro-billing-component.html',
  styleUrl: './my-pro.scss',
})
export class ProBillingComponent {
  private readonly pros = inject(ProsService);
  private readonly invoices = inject(InvoicesService);
  private readonly proposalsService = inject(ProposalsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly navCtrl = inject(CustomNavController);
  protected readonly viewer = inject(Viewer);

  readonly pro = input.required<ProDetail>();
  readonly addressId = input<number>();

  /**
   * `addressId` is read inside the function, so the balance belongs to the property that is set
   * when the source is built, not to the one at construction, when inputs are not bound yet.
   */
  protected readonly balance = this.ofTeam((teamId) => this.pros.creditBalance(teamId, this.addressId()));
  protected readonly bills = this.ofTeam((teamId) =>
    this.invoices.getInvoices({ teamId, status: 'pending' }),
  );
  protected readonly proposals = this.ofTeam((teamId) => this.proposalsService.getProposalsByTeam(teamId));
  /**
   * For a pro who is not private this is an empty list, a final answer, since no proposals are
   * read for them. For a private pro it stays undefined until the proposals are there.
   */
  protected readonly pendingProposals = computed(() =>
    this.pro().is_private ? this.proposals.data()?.filter(({ status }) => status === 'pending') : [],
  );
  protected readonly manyBills = MANY_BILLS;

  /** Undefined until the bills are read: pending bills are offered before a new payment. */
  protected readonly paymentPath = computed(() => {
    // An empty list is truthy, so just a missing one ends as undefined. No pending bills give
    // `send-payment`, and one or more give the page that offers the choice.
    const bills = this.bills.data();
    return bills && (bills.length ? 'send-payment-or-pay-invoice' : 'send-payment');
  });

  protected readonly billPath = billPath;

  protected goToSendPayment(path: string): void {
    this.open(path, { addressId: this.addressId() });
  }

  protected goToProBillingHistoryPage(): void {
    this.open('billing-history', { proName: nameOf(this.pro().homekeeper), cameFromMyProPage: true });
  }

  protected goToInvoicePage(bill: Invoice): void {
    void this.panel.navigateTo(billPath(bill));
  }

  /**
   * Replaces the root page instead of opening in the panel as the other methods do.
   */
  protected goToBillsPage(): void {
    void this.navCtrl.navigateRoot('bills');
  }

  protected goToProposalPage(uuid: string): void {
    void this.panel.navigateTo(`proposal/${uuid}`);
  }

  /**
   * The ids come first and `values` last, so a caller's value wins over them.
   */
  private open(path: string, values: PageValues): void {
    const { homekeeper, team } = this.pro();
    void this.panel.navigateTo(path, { proId: homekeeper.id, proTeamId: team.id, ...values });
  }

  /** Reads data of private pros only: no others are paid directly. */
  private ofTeam<T>(source: (teamId: number) => QuerySource<T>): Query<T> {
    // The required input is read within the function, because reading it while the fields are
    // being initialised would throw. Returning null leaves the query without a source.
    return query(() => (this.pro().is_private ? source(this.pro().team.id) : null));
  }
}
