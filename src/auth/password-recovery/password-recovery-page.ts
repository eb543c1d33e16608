import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Steps } from '~/core/data/steps';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { EmployeeStart } from '../after-login/employee-start';
import { Auth } from '../shared/auth';
import { AuthModalService } from '../shared/auth-modal-service';

/** The page behind the link of a recovery mail: people choose a new password, and are signed in. */
@Component({
  selector: 'app-password-recovery-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    InputComponent,
    FormDirective,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  templateUrl: './password-recovery-page.html',
  styleUrl: './password-recovery-page.scss',
})
export class PasswordRecoveryPage {
  private readonly auth = inject(Auth);
  private readonly authModal = inject(AuthModalService);
  private readonly employeeStart = inject(EmployeeStart);
  private readonly navCtrl = inject(CustomNavController);
  private readonly token = inject(PageParams).get<string>('token') ?? '';
  private readonly steps = new Steps();

  protected readonly form = new FormGroup(
    {
      password: new FormControl('', { nonNullable: true, validators: Validators.required }),
      confirmation: new FormControl('', { nonNullable: true, validators: Validators.required }),
    },
    CustomValidators.validateEqual('password', 'confirmation'),
  );
  protected readonly submission = new Submission(this.form);
  protected readonly isExpired = signal(false);

  protected readonly save = async () => {
    if (!this.submission.check()) {
      const differ = this.form.hasError('mismatchedPasswords');
      this.submission.error.set(differ ? 'The passwords you entered do not match.' : 'Invalid Password.');
      return;
    }
    const { password } = this.form.getRawValue();
    try {
      const email = await this.steps.run('change', () => this.auth.resetPassword(this.token, password));
      // Locks the password, which the sign-in still needs: the link is used up.
      this.form.disable();
      // If another account was signed in, `login` reloads the application at this path, without the page's values.
      await this.auth.login(
        { username: email, password },
        async () => `/${(await this.findFirstPage()).path}`,
      );
      const { path, values } = await this.findFirstPage();
      await this.navCtrl.navigateRoot(path, values);
    } catch (error) {
      this.isExpired.set(isRefusal(error) && error.status === 404 && this.form.enabled);
      this.submission.error.set(
        this.isExpired() ? 'This link is expired, please try again' : errorMessage(error),
      );
    }
  };

  /** Offers a new link. If people sign in instead, opens the Overview. */
  protected readonly sendNewLink = async () => {
    if (await this.authModal.recoverPassword('', () => '/overview'))
      await this.navCtrl.navigateRoot('overview');
  };

  /** The first page of an employee. For all others, or if reading fails, the Overview. */
  private async findFirstPage(): Promise<{ path: string; values?: PageValues }> {
    return (await this.employeeStart.firstPage().catch(() => null)) ?? { path: 'overview' };
  }
}
