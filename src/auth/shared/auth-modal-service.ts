import { Location } from '@angular/common';
import { Injectable, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { FeatureVariants } from '~/core/analytics/feature-variants';
import { ModalService } from '~/core/modal/modal-service';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { HistoryEntry } from '~/core/navigation/history-entry';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { EMPLOYER_DASHBOARD } from '~/employer/shared/dashboard-path';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { isOverview } from '~/shell/side-menu/menu-items';
import { NEW_CUSTOMER_PAGE } from '../first-property/new-customer';
import type { AuthOutcome, AuthStep } from '../modal/auth-step';
import type { FirstPage } from './auth';

interface AuthValues {
  firstPage?: FirstPage;
  email?: string;
  /** Why the person is asked to sign in. */
  problem?: string;
}

/**
 * Opens the dialog in which people sign in, sign up, look around as a guest or recover their sign-in:
 *
 *     await this.authModal.openAuthModal('sign-in');
 */
@Injectable({ providedIn: 'root' })
export class AuthModalService {
  private readonly modals = inject(ModalService);
  private readonly variants = inject(FeatureVariants);
  private readonly navCtrl = inject(CustomNavController);
  private readonly authState = inject(AuthState);
  private readonly entry = inject(HistoryEntry);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);

  private readonly opened = signal(false);
  private closing = new AbortController();

  readonly isOpen = this.opened.asReadonly();

  /**
   * Resolves when the dialog has closed, whatever came of it, or at once if it is open already. Guests who sign in to
   * another account instead start again at `firstPage`, or else at the Overview.
   */
  async openAuthModal(step: AuthStep = 'sign-up', firstPage?: FirstPage): Promise<AuthOutcome | undefined> {
    return this.open(step, firstPage && { firstPage });
  }

  /**
   * Asks a guest to sign up before a booking. Resolves with whether the booking may go on. People who sign in to
   * another account instead start again at `bookingPage`.
   */
  async signUpToBook(bookingPage: FirstPage): Promise<boolean> {
    const outcome = await this.open('sign-up-to-book', { firstPage: bookingPage });
    return outcome !== 'new-customer' && !this.authState.isGuest();
  }

  /**
   * Asks for a sign-in on the shown page. Resolves with whether somebody has signed in. If another account was signed
   * in before, the application starts anew at this page; `beforeNewStart` can still change what the page finds there.
   */
  signInHere(beforeNewStart?: () => void): Promise<boolean> {
    const inPanel = this.panel.isOpen() && this.panel.top()?.path;
    // The router still has parameters that a page has taken out of its address, so the location is read.
    const page = inPanel ? `/${inPanel.replace(/^\//, '')}` : this.location.path(true);
    const firstPage = () => {
      beforeNewStart?.();
      return page;
    };
    return this.letIn('sign-in', { firstPage });
  }

  /**
   * Offers to mail a link for a new password. Resolves with whether somebody has signed in. If another account was
   * signed in before, the application starts anew at `firstPage`.
   */
  recoverPassword(email: string, firstPage: FirstPage): Promise<boolean> {
    return this.letIn('reset-password', { email, firstPage });
  }

  /** Asks a guest to sign in to the account with their e-mail address. The application then restarts at `firstPage`. */
  signInAs(email: string, firstPage: FirstPage): Promise<boolean> {
    return this.letIn('sign-in', {
      email,
      firstPage,
      problem: 'You have an account already. Sign in to book with it.',
    });
  }

  /** Has visitors sign up before a form of theirs is sent. Resolves with whether somebody is signed in. */
  async requireAccount(): Promise<boolean> {
    if (!this.authState.signedIn()) await this.openAuthModal('sign-up');
    return this.authState.signedIn();
  }

  dismissAuthModal(): void {
    this.closing.abort();
  }

  private async letIn(step: AuthStep, values: AuthValues & { firstPage: FirstPage }): Promise<boolean> {
    const before = this.authState.token();
    await this.open(step, values);
    return !this.authState.isAnonymous() && this.authState.token() !== before;
  }

  private async open(step: AuthStep, values: AuthValues = {}): Promise<AuthOutcome | undefined> {
    if (this.opened()) return undefined;
    this.opened.set(true);
    const isVisitor = !this.authState.signedIn();
    const wantedPage = this.entry.values['wantedPage'] as string | undefined;
    const isWelcome = step === 'guest-type';
    this.closing = new AbortController();
    try {
      const outcome = await this.modals.open<AuthOutcome>(
        import('../modal/auth-modal-component').then((file) => file.AuthModalComponent),
        {
          label: 'Welcome to VESK',
          params: { step, ...(wantedPage && { firstPage: () => wantedPage }), ...values },
          width: '440px',
          // Visitors see the Overview's example behind the welcome, and must choose a type or sign in.
          narrow: isWelcome ? 'sheet' : 'page',
          dismissible: !isWelcome,
          closed: this.closing.signal,
        },
      );
      if (outcome === 'new-customer') await this.navCtrl.navigateForward(NEW_CUSTOMER_PAGE);
      else if (isVisitor && !outcome && wantedPage && this.authState.signedIn())
        await this.navCtrl.navigateRoot(wantedPage);
      else if (this.isEmployerOnOverview()) await this.navCtrl.navigateRoot(EMPLOYER_DASHBOARD);
      if (outcome === 'guest' && isVisitor && isWelcome) {
        this.entry.beginGuestVisit();
        await this.showFirstPage();
      }
      return outcome;
    } finally {
      this.opened.set(false);
    }
  }

  /** Whether an employer is still on the Overview, whose guard let them in as a visitor. */
  private isEmployerOnOverview(): boolean {
    return (
      this.authState.signedIn() && this.viewer.accountType() === 'employer' && isOverview(this.router.url)
    );
  }

  /** Leaves a new guest on the Overview, or opens the chat in an experiment. */
  private async showFirstPage(): Promise<void> {
    const variant = await this.variants.resolve('GUEST_MODE_LANDING_PAGE');
    // The answer may take seconds: the guest may be on another page by then.
    if (variant === 'chat' && isOverview(this.router.url)) await this.navCtrl.navigateForward('chat');
  }
}
