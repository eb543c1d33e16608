import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import { overviewPath } from '~/core/navigation/overview-path';
import type { PartnerOffer } from '~/models/gift-code';
import { CodesService } from '~/payments/shared/codes-service';
import { Loading } from '~/core/loading/loading';
import { ModalService } from '~/core/modal/modal-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { UrlStateService } from '~/core/navigation/url-state-service';
import { AuthState } from '~/core/session/auth-state';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { GuestAccountService } from '../shared/guest-account-service';
import { AuthModalService } from '../shared/auth-modal-service';
import { describePartnerOffer, keepPartnerOffer } from '../shared/partner-offer';
import type { PartnerSignupResult } from './partner-signup-modal-component';

/** Shows the offer to people who came by a partner's link, over the Overview page. */
@Injectable({ providedIn: 'root' })
export class PartnerSignupModalService {
  private readonly codes = inject(CodesService);
  private readonly queries = inject(QueryClient);
  private readonly client = inject(ClientService);
  private readonly authState = inject(AuthState);
  private readonly guests = inject(GuestAccountService);
  private readonly authModal = inject(AuthModalService);
  private readonly modals = inject(ModalService);
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly urlState = inject(UrlStateService);
  private readonly panel = inject(RightSidePanelService);
  private isRunning = false;

  /** Resolves when the next page is shown, or at once if an offer is already open. */
  async openPartnerSignupModal(partnerCode: string): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    const result = await this.showOffer(partnerCode).finally(() => (this.isRunning = false));

    if (!result) {
      // Removes the partner from the address: the offer is made once. A navigation would open the visitors' welcome.
      this.urlState.updateQueryParams({ partner: null });
      return;
    }
    if (result === 'login') {
      await this.navCtrl.navigateRoot(result);
      return;
    }
    const { address } = result;
    await this.navCtrl.navigateRoot(overviewPath(address.id));
    // Asks a guest to sign up, since no guard runs in the panel.
    if (this.guests.mustSignUpToBook() && !(await this.authModal.signUpToBook(() => '/book-job'))) return;
    await this.panel.navigateTo('book-job', { address, isSelfBooking: true }, { only: true });
  }

  private async showOffer(partnerCode: string): Promise<PartnerSignupResult | undefined> {
    let offer: PartnerOffer;
    let isCustomer: boolean;
    try {
      [offer, isCustomer] = await this.load(partnerCode);
      // Visitors accept the offer when they sign in.
      if (this.authState.signedIn()) await this.codes.acceptPartnerOffer(partnerCode);
    } catch {
      this.util.showError('Could not load partner data. Please try again.');
      return undefined;
    }
    keepPartnerOffer(offer);
    if (isCustomer) {
      this.util.showSuccess(describePartnerOffer(offer));
      return undefined;
    }
    return this.modals.open<PartnerSignupResult>(
      import('./partner-signup-modal-component').then((file) => file.PartnerSignupModalComponent),
      {
        label: describePartnerOffer(offer),
        params: { partnerCode, offer },
        width: '440px',
        narrow: 'page',
        dismissible: false,
      },
    );
  }

  /** Reads the offer, and whether the form can be left out, since the person has a property or a full account. */
  @Loading()
  private async load(partnerCode: string): Promise<[PartnerOffer, boolean]> {
    return Promise.all([
      this.queries.fetch(this.codes.partnerOffer(partnerCode)),
      this.authState.isGuest()
        ? this.client.getAddresses().then((properties) => properties.length > 0)
        : this.authState.signedIn(),
    ]);
  }
}
