/*
 * Turns the data behind a pro's link into four lists of rows: owed bills, paid bills, pending
 * proposals and accepted proposals. One query, `hub`, feeds them all through computed signals, so
 * they fill together when it loads and are undefined until then. Each row carries its own `open`
 * callback. Bills go through `openBill`, which may ask for a sign-in, while proposals open at once
 * and take along what later pages need to choose between logging in and signing up.
 */
import { Component, computed, inject } from '@angular/core';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { query } from '~/core/data/query';
import { formatDateTime, ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { serviceTitle } from '~/core/format/service-title-pipe';
import { titleCase } from '~/core/format/title-case';
import { formatCents } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { WindowService } from '~/core/window/window-service';
import type { HubBill } from '~/models/client-hub';
import type { Proposal } from '~/models/proposal';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { ProposalParams } from '../proposals/proposal-params';
import { ClientHubService } from '../shared/client-hub-service';
import { whenUnreadable } from '../when-unreadable';
import { HubCardComponent, type HubRow } from './hub-card-component';

/** What a pro's client sees by the pro's link, with or without an account. Parameter: `client_hub_uuid` in the path. */
@Component({
  selector: 'app-client-hub-page',
  imports: [
    AlertComponent,
    HubCardComponent,
    ParseDateTimePipe,
    ScrollWrapperComponent,
    TelephonePipe,
    TopNavComponent,
    TranslatePipe,
    WrapperComponent,
  ],
  templateUrl: './client-hub-page.html',
  styleUrl: './client-hub-page.scss',
})
export class ClientHubPage {
  private readonly authModal = inject(AuthModalService);
  private readonly authState = inject(AuthState);
  private readonly clientHub = inject(ClientHubService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly navCtrl = inject(CustomNavController);
  private readonly windowService = inject(WindowService);

  /**
   * Read once, when the page is created. The same value loads the hub and travels on with an
   * opened proposal.
   */
  private readonly uuid = inject(PageParams).get<string>('client_hub_uuid') ?? '';
  protected readonly hub = query(() => this.clientHub.getClientHub(this.uuid));
  protected readonly details = computed(() => this.hub.data()?.client_hub_details);
  /**
   * Takes the text before the first space, so "Ann Marie Lee" gives "Ann". While the details load,
   * the result is an empty string.
   */
  protected readonly firstName = computed(() => titleCase(this.details()?.customer.name.split(' ')[0] ?? ''));
  /**
   * False inside a panel even on a desktop-sized window.
   */
  protected readonly hasRightColumn = computed(() => this.windowService.isDesktopRes && !this.inPanel());

  /**
   * The optional chain keeps "still loading" (undefined) apart from "no bills" (an empty array).
   * `HubCardComponent` shows a placeholder for the first and its own content for the second, so
   * don't default this to `[]`.
   */
  protected readonly owedBills = computed(() =>
    this.hub.data()?.pending_invoices.map((bill) => this.owedRow(bill)),
  );
  protected readonly paidBills = computed(() =>
    this.hub.data()?.paid_invoices.map((bill) => this.paidRow(bill)),
  );
  /**
   * The path of a pending proposal contains its uuid, as in `pending-proposal/ab12`. An accepted
   * one has a fixed path, so its page depends on the parameters to know which proposal to show.
   */
  protected readonly pendingProposals = computed(() =>
    this.hub.data()?.pending_proposals.map((one) => this.proposalRow(one, `pending-proposal/${one.uuid}`)),
  );
  protected readonly acceptedProposals = computed(() =>
    this.hub.data()?.accepted_proposals.map((one) => this.proposalRow(one, 'accepted-proposal')),
  );

  constructor() {
    whenUnreadable(this.hub, () => this.clientHub.goToErrorPage());
  }

  /**
   * Shows what is still due, with a line for each item: a bill with three items gets three lines,
   * and one without items gets just its title.
   */
  private owedRow({ id, amount_due, items }: HubBill): HubRow {
    return {
      title: translate('{amount} Bill', { amount: formatCents(amount_due) }),
      lines: items.map((item) =>
        translate('Job on {date}', { date: formatDateTime(item.service_details?.date, 'MMM d') }),
      ),
      // `HubRow.open` returns nothing, so the promise is dropped here on purpose.
      open: () => void this.openBill(id),
    };
  }

  /**
   * Uses the full `amount`, not `amount_due`, and gives a single line however many items the bill
   * has.
   */
  private paidRow({ id, amount, created_at }: HubBill): HubRow {
    return {
      title: translate('{amount} Receipt', { amount: formatCents(amount) }),
      lines: [translate('Job on {date}', { date: formatDateTime(created_at, 'MMM d', 'local') })],
      open: () => void this.openBill(id),
    };
  }

  /** Needs a sign-in: the hub's link alone opens no bill. */
  private async openBill(id: number): Promise<void> {
    // The dialog opens for anonymous visitors only. If it ends without a sign-in, the person stays
    // on the hub.
    if (this.authState.isAnonymous() && !(await this.authModal.signInHere())) return;
    await this.navCtrl.navigateForward(`bill/${id}`);
  }

  /**
   * Any customer state other than `active` counts as having no account. `ProposalBooking` later
   * reads this flag: true leads to `log-in-to-book`, false to `create-account-to-book`.
   */
  private proposalRow(proposal: Proposal, path: string): HubRow {
    const clientHasAccount = this.details()?.customer.state === 'active';
    const values = { proposal, clientHubUuId: this.uuid, clientHasAccount } satisfies ProposalParams;
    return {
      title: serviceTitle(proposal.service_details.service_name),
      lines: [translate('Sent {date}', { date: formatDateTime(proposal.created_at, 'MMM d', 'local') })],
      open: () => void this.navCtrl.navigateForward(path, values),
    };
  }
}
