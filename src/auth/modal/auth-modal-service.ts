import { Injectable, inject, signal } from '@angular/core';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { ModalService } from '~/core/modal/modal-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { PageFinder } from '~/core/navigation/page-finder';
import { AuthState } from '~/core/session/auth-state';
import type { GuestType } from '../guest-account-service';
import type { AuthStep } from './auth-step';

/**
 * Opens the dialog in which people sign in, sign up, look around as a guest or recover their sign-in:
 *
 *     await this.authModal.openAuthModal('sign-in');
 */
@Injectable({ providedIn: 'root' })
export class AuthModalService {
  private readonly modals = inject(ModalService);
  private readonly variants = inject(FeatureVariants);
  private readonly pages = inject(PageFinder);
  private readonly navCtrl = inject(CustomNavController);
  private readonly authState = inject(AuthState);
  private readonly entry = inject(HistoryEntry);

  private readonly opened = signal(false);
  private closing = new AbortController();

  readonly isOpen = this.opened.asReadonly();

  /** Resolves when the dialog has closed, whatever came of it; at once while it is open already. */
  async openAuthModal(step: AuthStep = 'sign-up'): Promise<void> {
    if (this.opened()) return;
    this.opened.set(true);
    const isVisitor = !this.authState.signedIn();
    this.closing = new AbortController();
    try {
      const guestType = await this.modals.open<GuestType>(
        import('./auth-modal-component').then((file) => file.AuthModalComponent),
        {
          label: 'Welcome to VESK',
          params: { step },
          width: '440px',
          // A visitor sees the example on the Overview behind the question.
          narrow: step === 'guest-type' ? 'sheet' : 'page',
          closed: this.closing.signal,
        },
      );
      if (guestType && isVisitor && step === 'guest-type') {
        this.entry.beginGuestVisit();
        await this.showFirstPage();
      }
    } finally {
      this.opened.set(false);
    }
  }

  /** For forms that visitors fill in: they sign up before it is sent. Resolves with whether somebody is signed in. */
  async requireAccount(): Promise<boolean> {
    if (!this.authState.signedIn()) await this.openAuthModal('sign-up');
    return this.authState.signedIn();
  }

  dismissAuthModal(): void {
    this.closing.abort();
  }

  /** The Overview page is there already. An experiment shows the chat instead. */
  private async showFirstPage(): Promise<void> {
    if (!this.pages.isBuilt('chat')) return;
    if ((await this.variants.resolve('GUEST_MODE_LANDING_PAGE')) === 'chat')
      await this.navCtrl.navigateForward('chat');
  }
}
