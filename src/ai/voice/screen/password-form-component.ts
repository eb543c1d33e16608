import { CdkTrapFocus } from '@angular/cdk/a11y';
import { Component, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { Auth } from '~/auth/shared/auth';
import { environment } from '~/core/environment/environment';
import { FormDirective } from '~/core/forms/form-directive';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { PasswordPrompt } from '../tools/password-prompt';

const SHORTEST = 6;

/** Lets a guest type a password instead of saying it aloud. */
@Component({
  selector: 'app-password-form',
  imports: [
    ButtonComponent,
    CdkTrapFocus,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    TranslatePipe,
  ],
  templateUrl: './password-form-component.html',
  styleUrl: './password-form-component.scss',
})
export class PasswordFormComponent {
  private readonly auth = inject(Auth);
  private readonly prompt = inject(PasswordPrompt);

  protected readonly password = new FormControl('', { nonNullable: true });
  protected readonly confirmPassword = new FormControl('', { nonNullable: true });
  protected readonly passwordError = signal('');

  protected readonly submitPassword = async () => {
    const password = this.password.value;
    this.passwordError.set(objectionTo(password, this.confirmPassword.value));
    if (this.passwordError()) return;
    try {
      await this.auth.changePassword({
        password,
        confirm_password: password,
        current_password: environment.guest_password,
      });
      // Not translated: it is for the model.
      this.prompt.close('Password set successfully. Please inform the user.');
    } catch (error) {
      this.passwordError.set(errorMessage(error, 'Failed to set password.'));
    }
  };

  // Not translated: it is for the model.
  protected readonly cancelPasswordOverlay = () => this.prompt.close('User cancelled password setting.');
}

function objectionTo(password: string, confirmation: string): string {
  if (!password || !confirmation) return 'Please fill in both fields.';
  if (password !== confirmation) return 'Passwords do not match.';
  return password.length < SHORTEST ? 'Password must be at least 6 characters.' : '';
}
