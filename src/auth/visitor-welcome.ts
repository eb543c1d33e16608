import { Injectable, Injector, inject } from '@angular/core';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { AuthModalService } from './shared/auth-modal-service';

/** The Overview's addresses. Visitors who ask for another page of the application see the Overview first. */
const OVERVIEW = /^\/(overview|beta|login|create-account)?(\?|$)/;

/** Asks visitors what they look after, or who they are, before they see an empty application. */
@Injectable({ providedIn: 'root' })
export class VisitorWelcome {
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly entry = inject(HistoryEntry);
  private readonly authModal = inject(AuthModalService);
  private readonly injector = inject(Injector);

  /** `address` names the page that has just opened. */
  async greet(address: string): Promise<void> {
    if (!OVERVIEW.test(address)) return;
    const partnerCode = new URLSearchParams(address.split('?')[1]).get('partner');
    if (partnerCode) {
      const { PartnerSignupModalService } = await import('./partner/partner-signup-modal-service');
      await this.injector.get(PartnerSignupModalService).openPartnerSignupModal(partnerCode);
    } else if (address.startsWith('/login') && this.authState.isAnonymous()) {
      await this.authModal.openAuthModal('sign-in');
    } else if (!this.authState.signedIn()) {
      if (!this.viewer.visitorType()) await this.authModal.openAuthModal('guest-type');
    } else if (this.authState.isGuest() && this.entry.takeGuestStart()) {
      // Asks again: the guest is back at the start, perhaps by mistake, and one more step leaves the application.
      await this.authModal.openAuthModal('guest-type');
    }
  }
}
