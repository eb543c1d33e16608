import { Component, afterNextRender, inject } from '@angular/core';
import { isRefusal } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { Auth } from '../shared/auth';
import { AuthModalService } from '../shared/auth-modal-service';
import { failureText } from '../shared/failure-text';

/** Signs people in who come by a link from a mail. */
@Component({
  selector: 'app-token-login-page',
  imports: [LoaderComponent, TranslatePipe],
  template: `
    <vesk-loader />
    <p>{{ 'Logging you in...' | translate }}</p>
  `,
  styleUrl: './token-login-page.scss',
})
export class TokenLoginPage {
  private readonly auth = inject(Auth);
  private readonly authModal = inject(AuthModalService);
  private readonly util = inject(UtilService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly token = inject(PageParams).get<string>('token') ?? '';

  constructor() {
    // Waits until this address is noted: the sign-in sends the visit's first address.
    afterNextRender(() => void this.signIn());
  }

  private async signIn(): Promise<void> {
    // Closes the sign-in dialog that the phone app may have opened before the link.
    this.authModal.dismissAuthModal();
    try {
      await this.auth.login({ auth_token: this.token });
    } catch (error) {
      this.util.showError(
        isRefusal(error) && [401, 404].includes(error.status)
          ? 'This login link is expired or invalid. Please try logging in again.'
          : failureText(error, 'Failed to log in. Please try again.'),
      );
    }
    // Replaces this page, so that nobody goes back to a link that is used up.
    await this.navCtrl.navigateRoot('overview');
  }
}
