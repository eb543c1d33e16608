import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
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

/** Finds the e-mail address of a person who knows their phone number and property. */
@Component({
  selector: 'app-forgot-username-step',
  imports: [
    AuthStepComponent,
    ButtonComponent,
    ErrorMessageComponent,
    InputComponent,
    FormDirective,
    TranslatePipe,
  ],
  templateUrl: './forgot-username-step-component.html',
})
export class ForgotUsernameStepComponent {
  private readonly auth = inject(Auth);
  private readonly steps = inject(AuthSteps);

  /** Null before the search. `email` is missing if the back end does not reveal the address. */
  protected readonly found = signal<{ email?: string } | null>(null);
  protected readonly form = new FormGroup({
    phone: requiredControl(),
    address1: requiredControl(),
    zipcode: requiredControl(),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly submit = async () => {
    this.found.set(null);
    if (!this.submission.check()) return;
    const { phone, address1, zipcode } = this.form.getRawValue();
    try {
      this.found.set({ email: await this.auth.recoverUsername(phone, address1, zipcode) });
    } catch (error) {
      const isUnknown = isRefusal(error) && error.status === 404;
      this.submission.error.set(
        isUnknown
          ? 'No account found with the provided information.'
          : failureText(error, 'Failed to recover username. Please try again.'),
      );
    }
  };

  protected readonly return = () => {
    this.steps.email = this.found()?.email ?? this.steps.email;
    this.steps.go('sign-in');
  };
}

function requiredControl() {
  return new FormControl('', { nonNullable: true, validators: Validators.required });
}
