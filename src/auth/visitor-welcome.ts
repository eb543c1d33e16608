import { Injectable, Injector, inject } from '@angular/core';
import { Router } from '@angular/router';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { AuthModalService } from './shared/auth-modal-service';

/** The addresses of the Overview page. Whoever asks for another page of the application is led there first. */
const OVERVIEW = /^\/(overview|beta|login|create-account)?(\?|$)/;

/** Asks visitors what they look after, or who they are, before they see an empty application. */
@Injectable({ providedIn: 'root' })
export class VisitorWelcome {
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly entry = inject(HistoryEntry);
  private readonly authModal = inject(AuthModalService);
  private readonly injector = inject(Injector);
  private readonly router = inject(Router);
  private readonly navCtrl = inject(CustomNavController);

  /** `address`: the page that has just opened. */
  async greet(address: string): Promise<void> {
    if (!OVERVIEW.test(address)) return;
    const partnerCode = new URLSearchParams(address.split('?')[1]).get('partner');
    if (partnerCode) {
      const { PartnerSignupModalService } = await import('./partner/partner-signup-modal-service');
      await this.injector.get(PartnerSignupModalService).openPartnerSignupModal(partnerCode);
    } else if (address.startsWith('/login') && this.authState.isAnonymous()) {
      await this.signIn(this.entry.values['bookingId'] as string | undefined);
    } else if (!this.authState.signedIn()) {
      if (!this.viewer.visitorType()) await this.authModal.openAuthModal('guest-type');
    } else if (this.entry.isGuestStart && this.authState.isGuest()) {
      // One step further back, the guest would have left without meaning to.
      this.entry.beginGuestVisit();
      await this.authModal.openAuthModal('guest-type');
    }
  }

  /** Who came by a link to a booking goes on to it, unless the account is new or has a first page of its own. */
  private async signIn(bookingId?: string): Promise<void> {
    const outcome = await this.authModal.openAuthModal('sign-in');
    if (bookingId && !outcome && !this.authState.isAnonymous() && OVERVIEW.test(this.router.url))
      await this.navCtrl.navigateRoot(`booking/${encodeURIComponent(bookingId)}`);
  }
}
