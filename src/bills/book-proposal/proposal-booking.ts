import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { MeService } from '~/account/shared/me-service';
import { BookJobService } from '~/booking/shared/book-job-service';
import { BookService } from '~/booking/shared/book-service';
import { currentPlan } from '~/booking/shared/sending/card-checks';
import { findService } from '~/booking/shared/service-option';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { AuthState } from '~/core/session/auth-state';
import { translate } from '~/core/translation/translation-service';
import { UtilService } from '~/core/util/util-service';
import type { Address } from '~/models/address';
import type { Proposal } from '~/models/proposal';
import { AddressesService } from '~/properties/shared/addresses-service';
import { ProsService } from '~/pros/shared/pros-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { ProposalParams } from '../proposals/proposal-params';
import { isSentTo } from '../proposals/proposal-rules';

/** Opens the booking for the pro and service of a proposal. No method rejects: a toast shows failures. */
@Injectable({ providedIn: 'root' })
export class ProposalBooking {
  private readonly addresses = inject(AddressesService);
  private readonly authState = inject(AuthState);
  private readonly book = inject(BookService);
  private readonly bookJob = inject(BookJobService);
  private readonly client = inject(ClientService);
  private readonly me = inject(MeService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly pros = inject(ProsService);
  private readonly scheduleService = inject(ScheduleService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  /** If the proposal is valid at several properties, the client chooses one first. */
  async schedule(values: ProposalParams): Promise<void> {
    const isAtSeveral = (values.proposal.customer.address_ids?.length ?? 0) > 1;
    if (isAtSeveral) await this.navCtrl.navigateForward('choose-property-to-book', { ...values });
    else await this.bookJobForProposal(values);
  }

  /** People who are not signed in as the proposal's client sign in or up first. */
  async bookJobForProposal(values: ProposalParams): Promise<void> {
    const isClient = await this.isClientSignedIn(values.proposal);
    await (isClient ? this.goToBookJob(values.proposal) : this.goToLogInToBookPage(values));
  }

  /**
   * Also true for other users of the client's account: they see its proposals, but have e-mail addresses of their own.
   */
  async isClientSignedIn(proposal: Proposal): Promise<boolean> {
    const record = this.authState.signedIn() ? await this.me.load().catch(() => null) : null;
    const people = record ? [record.current_user, record.customer_account] : [];
    return people.some(({ email }) => isSentTo(proposal, email));
  }

  /**
   * For signed-in people. Books at the proposal's first property, which becomes the current one, or else at the current
   * property.
   */
  async goToBookJob(proposal: Proposal): Promise<void> {
    try {
      const { owner } = proposal.team;
      const [properties, blocks] = await Promise.all([
        this.client.getMoreDetailAddresses(),
        this.queries.fetch(this.pros.blacklisted),
      ]);
      if (blocks.some(({ homekeeper }) => homekeeper?.id === owner.id)) {
        return this.util.showError(translate('{name} is blocked. Please unblock them first.', owner));
      }
      const id = proposal.customer.address_ids?.[0] || this.client.getSelectedAddressId(properties);
      const property = properties.find((one) => one.id === id);
      if (!property) return this.util.showError('The property of this proposal is not in your account.');
      this.addresses.setCurrentAddress(property);
      // Opens the booking over this list, so that going back shows the list, not a finished form.
      await this.navCtrl.navigateBack('proposals/accepted');
      // Not awaited: the booking may ask guests to sign up, and the pressed button would block the screen meanwhile.
      this.openBooking(proposal, property).catch((error: unknown) => this.tell(error));
    } catch (error) {
      this.tell(error);
    }
  }

  private async goToLogInToBookPage(values: ProposalParams): Promise<void> {
    const { proposal, clientHubUuId, clientHasAccount } = values;
    const path = clientHasAccount ? 'log-in-to-book' : 'create-account-to-book';
    await this.navCtrl.navigateForward(path, { proposal, clientHubUuId });
  }

  private async openBooking(
    { team: { owner }, service_details }: Proposal,
    { id, plans }: Address,
  ): Promise<void> {
    const offer = { address: { id }, bookingKey: service_details.team_service_key };
    // Finds the service's category: without it, the booking would be for a cleaning.
    const [services, cards] = await Promise.all([
      this.queries.fetch(this.bookJob.teamServices(id, [owner.id])),
      this.queries.fetch(this.scheduleService.cards(id)),
    ]);
    const categoryId = findService(services, offer.bookingKey)?.serviceType?.id;
    if (currentPlan(plans, cards, { categoryId, proId: owner.id })) {
      return this.panel.navigateTo('book-with-pro', { ...offer, proName: owner.name, proId: owner.id });
    }
    const order = {
      ...offer,
      bookingType: 'add_job',
      hkId: owner.id,
      filterByPro: true,
      // The booking page for hosts reads the pro from here.
      selectedPro: { id: owner.id },
      categoryId,
    } as const;
    await this.book.goToBookJob(order, { hasSeenPlans: true });
  }

  private tell(error: unknown): void {
    this.util.showError(errorMessage(error));
  }
}
