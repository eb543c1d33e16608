import { Injectable, inject } from '@angular/core';
import { ModalService } from '~/core/modal/modal-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import type { Address } from '~/models/address';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** What the partner's visitor chose: the property that was added, or to sign in. */
export type PartnerSignupResult = { address: Address } | 'login';

/** Shows who came by a partner's link what the partner offers, over the Overview page. */
@Injectable({ providedIn: 'root' })
export class PartnerSignupModalService {
  private readonly modals = inject(ModalService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly pages = inject(PageFinder);
  private readonly panel = inject(RightSidePanelService);
  private opened = false;

  /** Resolves when the modal has closed and the page that follows is there; at once while it is open already. */
  async openPartnerSignupModal(partnerCode: string): Promise<void> {
    if (this.opened) return;
    this.opened = true;
    const result = await this.modals
      .open<PartnerSignupResult>(
        import('./partner-signup-modal-component').then((file) => file.PartnerSignupModalComponent),
        // A press beside it would throw away what was typed.
        { label: 'Sign Up', params: { partnerCode }, width: '440px', narrow: 'page', dismissible: false },
      )
      .finally(() => (this.opened = false));

    // The address without the code: the offer is made once. Visitors are asked there what else brings them.
    if (result === 'login' || !result) {
      await this.navCtrl.navigateRoot(result ?? 'overview');
      return;
    }
    const { address } = result;
    await this.navCtrl.navigateRoot(`overview?propertyId=${address.id}`);
    if (this.pages.isBuilt('book-job')) {
      await this.panel.navigateTo('book-job', { address, isSelfBooking: true }, { only: true });
    }
  }
}
