import { Component, inject, signal } from '@angular/core';
import { ClientService } from '~/account/client-service';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { errorMessage } from '~/core/http/api-error';
import { ModalRef } from '~/core/modal/modal-ref';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import { ThemeService } from '~/core/theme/theme-service';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { Auth } from '../auth';
import { SocialAuthService, type SocialProvider } from '../social/social-auth-service';
import type { Identity } from '../token-service';

const LOOKS = {
  google: { name: 'Google', image: 'assets/img/google.svg' },
  apple: { name: 'Apple', image: 'assets/svg/logo-apple.svg' },
};
const FIRST_PROPERTY = 'add-first-property/normal';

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
      <p>{{ 'or' | translate }}</p>
    }
  `,
  styleUrl: './social-buttons-component.scss',
})
export class SocialButtonsComponent {
  private readonly social = inject(SocialAuthService);
  private readonly auth = inject(Auth);
  private readonly modal = inject(ModalRef);
  private readonly client = inject(ClientService);
  private readonly theme = inject(ThemeService);
  private readonly analytics = inject(AnalyticsService);
  private readonly pages = inject(PageFinder);
  private readonly navCtrl = inject(CustomNavController);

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
      this.error.set(`${LOOKS[provider].name} sign-in failed. Please try again.`);
      return;
    }
    if (!identity) return;
    try {
      const { is_new_user: isNew } = await this.auth.login(identity);
      this.modal.close();
      if (isNew) await this.welcome();
    } catch (error) {
      this.error.set(errorMessage(error));
    }
  }

  private async welcome(): Promise<void> {
    this.theme.saveVariantToMetadata();
    void this.reportSignup();
    if (this.pages.isBuilt(FIRST_PROPERTY)) await this.navCtrl.navigateForward(FIRST_PROPERTY);
  }

  private async reportSignup(): Promise<void> {
    const [{ customer_account: account }, { profile }] = await Promise.all([
      this.client.getMe(),
      this.client.getClientSettings(),
    ]);
    this.analytics.trackUpfluenceSignup({
      customerId: account.id,
      firstName: profile.first_name,
      lastName: profile.last_name,
      email: profile.email,
      accountType: 'social',
    });
  }
}
