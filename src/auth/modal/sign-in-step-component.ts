import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { Auth } from '../auth';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';
import { AuthTabsComponent } from './auth-tabs-component';
import { SocialButtonsComponent } from './social-buttons-component';

@Component({
  selector: 'app-sign-in-step',
  imports: [
    AuthStepComponent,
    AuthTabsComponent,
    ButtonComponent,
    ErrorMessageComponent,
    InputComponent,
    ReactiveFormsModule,
    SocialButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './sign-in-step-component.html',
})
export class SignInStepComponent {
  private readonly auth = inject(Auth);
  private readonly modal = inject(ModalRef);
  protected readonly steps = inject(AuthSteps);

  protected readonly isVisitor = !this.auth.isAuthenticated();
  protected readonly submitted = signal(false);
  protected readonly error = signal('');
  protected readonly form = new FormGroup({
    email: new FormControl(this.steps.email, {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });

  protected readonly submit = async () => {
    this.submitted.set(true);
    this.error.set('');
    if (this.form.invalid) return;
    const { email, password } = this.form.getRawValue();
    try {
      await this.auth.login({ username: email.trim(), password });
      this.modal.close();
    } catch (error) {
      this.error.set(messageOf(error));
    }
  };

  protected recover(step: 'reset-password' | 'forgot-username'): void {
    this.steps.email = this.form.getRawValue().email;
    this.steps.go(step);
  }
}

function messageOf(error: unknown): string {
  if (!isRefusal(error)) return errorMessage(error);
  return error.err['has_homekeeper_account']
    ? 'This account is for service providers. Please use the VESK for Pros app.'
    : 'Invalid email or password. Please try again.';
}
