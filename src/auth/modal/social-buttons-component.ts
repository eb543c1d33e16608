import { Component, inject, signal } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { SocialSignUpReport } from '../first-property/social-sign-up-report';
import { Auth } from '../shared/auth';
import { refusalText } from '../shared/failure-text';
import { SocialAuthService, type SocialProvider } from '../social/social-auth-service';
import type { Identity } from '../token-service';
import { AuthSteps } from './auth-steps';

const LOOKS = {
  google: {
    name: 'Google',
    image: 'assets/img/google.svg',
    failure: 'Google sign-in failed. Please try again.',
  },
  apple: {
    name: 'Apple',
    image: 'assets/svg/logo-apple.svg',
    failure: 'Apple sign-in failed. Please try again.',
  },
};

/** Signs in or up with Google or Apple. */
@Component({
  selector: 'app-social-buttons',
  imports: [ButtonComponent, ErrorMessageComponent, TranslatePipe],
  template: `
    @if (buttons.length) {
      <div class="buttons">
        @for (button of buttons; track button.name) {
          <vesk-button
            class="full-width"
            type="button"
            [text]="button.name"
            [image]="button.image"
            [action]="button.signIn"
          />
        }
      </div>
      @if (error(); as error) {
        <vesk-error-message class="notice" [text]="error" />
      }
      <p class="divider">{{ 'or' | translate }}</p>
    }
  `,
  styleUrl: './social-buttons-component.scss',
})
export class SocialButtonsComponent {
  private readonly social = inject(SocialAuthService);
  private readonly auth = inject(Auth);
  private readonly report = inject(SocialSignUpReport);
  private readonly modal = inject(ModalRef);
  private readonly steps = inject(AuthSteps);

  protected readonly error = signal('');
  protected readonly buttons = this.social.providers.map((provider) => ({
    ...LOOKS[provider],
    signIn: () => this.signIn(provider),
  }));

  private async signIn(provider: SocialProvider): Promise<void> {
    this.error.set('');
    let identity: Identity | null;
    try {
      identity = await this.social.identify(provider);
    } catch (error) {
      console.error(error);
      this.error.set(LOOKS[provider].failure);
      return;
    }
    if (!identity) return;
    try {
      const token = await this.auth.login(identity, this.steps.firstPage);
      if (!token) return;
      void this.report.send();
      if (token.is_new_user) this.steps.go('new-customer');
      else this.modal.close();
    } catch (error) {
      this.error.set(refusalText(error, 'Authentication failed. Please try again.'));
    }
  }
}
