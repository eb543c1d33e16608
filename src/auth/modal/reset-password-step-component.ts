import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { isRefusal } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { Auth } from '../shared/auth';
import { failureText } from '../shared/failure-text';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';

/** Sends the mail with the link to the page for a new password. */
@Component({
  selector: 'app-reset-password-step',
  imports: [
    AuthStepComponent,
    ButtonComponent,
    ErrorMessageComponent,
    InputComponent,
    FormDirective,
    TranslatePipe,
  ],
  template: `
    <app-auth-step
      heading="Reset Password"
      line="Enter your email address and we'll send you instructions to reset your password"
      canGoBack
      (back)="return()"
    >
      <form [veskForm]="submission">
        <vesk-input
          label="Email"
          type="email"
          inputMode="email"
          autoComplete="username"
          icon="assets/svg/mail.svg"
          errorMessage="Please enter a valid email."
          [form]="form.controls.email"
        />
        <vesk-error-message class="notice" [text]="submission.error()" />
        <div role="status">
          @if (isSent()) {
            <p class="notice">
              {{ 'Password reset instructions have been sent to your email.' | translate }}
            </p>
          }
        </div>
        <vesk-button
          class="full-width"
          [class.primary]="!isSent()"
          [text]="isSent() ? 'Send Again' : 'Send Reset Instructions'"
          [action]="submit"
        />
        @if (isSent()) {
          <vesk-button class="primary full-width" type="button" text="Back to Sign In" [action]="return" />
        }
      </form>
    </app-auth-step>
  `,
})
export class ResetPasswordStepComponent {
  private readonly auth = inject(Auth);
  private readonly steps = inject(AuthSteps);

  protected readonly isSent = signal(false);
  protected readonly form = new FormGroup({
    email: new FormControl(this.steps.email, {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly submit = async () => {
    this.isSent.set(false);
    if (!this.submission.check()) return;
    try {
      await this.auth.recoverPassword(this.form.getRawValue().email.trim());
      this.isSent.set(true);
    } catch (error) {
      const isUnknown = isRefusal(error) && error.status === 404;
      this.submission.error.set(
        isUnknown
          ? 'No account found with this email address.'
          : failureText(error, 'Failed to send reset email. Please try again.'),
      );
    }
  };

  protected readonly return = () => {
    this.steps.email = this.form.getRawValue().email;
    this.steps.go('sign-in');
  };
}
