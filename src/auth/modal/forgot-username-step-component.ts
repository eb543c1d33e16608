import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { Auth } from '../auth';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';

/** Finds the e-mail address of who knows their phone number and property. */
@Component({
  selector: 'app-forgot-username-step',
  imports: [
    AuthStepComponent,
    ButtonComponent,
    ErrorMessageComponent,
    InputComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './forgot-username-step-component.html',
})
export class ForgotUsernameStepComponent {
  private readonly auth = inject(Auth);
  private readonly steps = inject(AuthSteps);

  protected readonly submitted = signal(false);
  protected readonly error = signal('');
  /** The address, or nothing when the back end keeps it to itself; null before anything was found. */
  protected readonly found = signal<{ email?: string } | null>(null);
  protected readonly form = new FormGroup({
    phone: requiredControl(),
    address1: requiredControl(),
    zipcode: requiredControl(),
  });

  protected readonly submit = async () => {
    this.submitted.set(true);
    this.error.set('');
    this.found.set(null);
    if (this.form.invalid) return;
    const { phone, address1, zipcode } = this.form.getRawValue();
    try {
      this.found.set({ email: await this.auth.recoverUsername(phone, address1, zipcode) });
    } catch (error) {
      const isUnknown = isRefusal(error) && error.status === 404;
      this.error.set(isUnknown ? 'No account found with the provided information.' : errorMessage(error));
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
