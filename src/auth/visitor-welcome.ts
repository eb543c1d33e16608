import { Injectable, inject } from '@angular/core';
import { AuthState } from '~/core/session/auth-state';
import { AuthModalService } from './modal/auth-modal-service';

/** The addresses of the Overview page. Whoever asks for another page of the application is led there first. */
const OVERVIEW = /^\/(overview|beta|login|create-account)?(\?|$)/;

/** Asks visitors what they look after, or who they are, before they see an empty application. */
@Injectable({ providedIn: 'root' })
export class VisitorWelcome {
  private readonly authState = inject(AuthState);
  private readonly authModal = inject(AuthModalService);

  /** `address`: the page that has just opened. */
  async greet(address: string): Promise<void> {
    // A partner's guests get a welcome of their own.
    const isExpected = OVERVIEW.test(address) && !localStorage.getItem('pendingPartnerCode');
    if (this.authState.signedIn() || !isExpected) return;
    await this.authModal.openAuthModal(address.startsWith('/login') ? 'sign-in' : 'guest-type');
  }
}
