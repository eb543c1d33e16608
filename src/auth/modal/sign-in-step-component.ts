import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { ModalRef } from '~/core/modal/modal-ref';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { Auth } from '../shared/auth';
import { signInFailureText } from '../shared/failure-text';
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
    FormDirective,
    SocialButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './sign-in-step-component.html',
})
export class SignInStepComponent {
  private readonly auth = inject(Auth);
  private readonly modal = inject(ModalRef);
  protected readonly steps = inject(AuthSteps);

  protected readonly form = this.steps.formOf(
    'sign-in',
    () =>
      new FormGroup({
        email: new FormControl('', {
          nonNullable: true,
          validators: [Validators.required, CustomValidators.validateEmail],
        }),
        password: new FormControl('', { nonNullable: true, validators: Validators.required }),
      }),
  );
  protected readonly submission = new Submission(this.form);

  constructor() {
    if (this.steps.email) this.form.controls.email.setValue(this.steps.email);
    this.steps.email = '';
    this.submission.error.set(this.steps.problem);
  }

  protected readonly submit = async () => {
    if (!this.submission.check()) return;
    const { email, password } = this.form.getRawValue();
    try {
      const token = await this.auth.login({ username: email.trim(), password }, this.steps.firstPage);
      if (token) this.modal.close();
    } catch (error) {
      this.submission.error.set(signInFailureText(error));
    }
  };

  protected recover(step: 'reset-password' | 'forgot-username'): void {
    this.steps.email = this.form.getRawValue().email;
    this.steps.go(step);
  }
}
