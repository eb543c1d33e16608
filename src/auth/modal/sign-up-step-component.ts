import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { Farewell } from '~/account/shared/farewell';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { isRefusal } from '~/core/http/api-error';
import { ModalRef } from '~/core/modal/modal-ref';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { NewCustomer } from '~/models/customer';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { Auth } from '../shared/auth';
import { isEmailTaken, refusalText } from '../shared/failure-text';
import { GuestAccountService } from '../shared/guest-account-service';
import { AccountTypeStepComponent } from './account-type-step-component';
import type { AuthOutcome } from './auth-step';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';
import { AuthTabsComponent } from './auth-tabs-component';
import { SocialButtonsComponent } from './social-buttons-component';

const CREATION = {
  line: '',
  button: 'Create Account',
  success: 'Account created successfully!',
  failure: 'Failed to create account. Please try again.',
};
const TEXTS = {
  'sign-up': { ...CREATION, heading: 'Sign Up' },
  'sign-up-to-book': { ...CREATION, heading: 'Create Account to Book' },
  convert: {
    heading: 'Save Your Account',
    line: 'Enter your details to keep your data',
    button: 'Save Account',
    success: 'Account saved successfully!',
    failure: 'Failed to save account. Please try again.',
  },
};

/** A refusal with one of these words is about a field, and is shown where the field can be changed. */
const ABOUT_A_FIELD = /e-?mail|password|name/i;

/** Turns a guest's account into a full one. Everybody else says in a second step what the new account is for. */
@Component({
  selector: 'app-sign-up-step',
  imports: [
    AccountTypeStepComponent,
    AuthStepComponent,
    AuthTabsComponent,
    ButtonComponent,
    ErrorMessageComponent,
    InputComponent,
    FormDirective,
    SocialButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './sign-up-step-component.html',
})
export class SignUpStepComponent {
  private readonly auth = inject(Auth);
  private readonly authState = inject(AuthState);
  private readonly guests = inject(GuestAccountService);
  private readonly viewer = inject(Viewer);
  private readonly farewell = inject(Farewell);
  private readonly modal = inject(ModalRef);
  protected readonly util = inject(UtilService);
  protected readonly steps = inject(AuthSteps);

  protected readonly texts = TEXTS[this.steps.current() as keyof typeof TEXTS];
  protected readonly terms = environment.terms_url;
  protected readonly privacy = environment.privacy_url;

  protected readonly form = this.steps.formOf('sign-up', createForm);
  protected readonly submission = new Submission(this.form);

  protected readonly choosesType = signal(false);
  protected readonly type = signal<NewCustomer['account_type'] | null>(null);

  protected readonly submit = async () => {
    if (!this.submission.check()) return;
    if (this.authState.isGuest()) await this.finish(() => this.signUpGuest());
    else this.choosesType.set(true);
  };

  protected readonly create = async () => {
    const type = this.type();
    if (!type) return;
    await this.finish(() => this.auth.signUp({ ...this.person(), account_type: type }), 'signed-up');
  };

  protected returnToForm(): void {
    this.choosesType.set(false);
    this.type.set(null);
    this.submission.error.set('');
  }

  protected signIn(): void {
    this.steps.email = this.form.getRawValue().email;
    this.steps.go('sign-in');
  }

  /**
   * Converts the guest's account. If the e-mail address is taken, signs up instead, which takes over the record of a
   * client whom a pro has entered. This leaves the guest's account behind, so guests with properties get the error.
   */
  private async signUpGuest(): Promise<unknown> {
    try {
      return await this.guests.convert(this.person());
    } catch (error) {
      if (!isEmailTaken(error) || (await this.farewell.losesProperties())) throw error;
      const account_type = this.viewer.accountType() ?? 'regular';
      return this.auth.signUp({ ...this.person(), account_type }, { firstPage: this.steps.firstPage });
    }
  }

  /** `save` resolves with null if a guest prefers to stay one. */
  private async finish(save: () => Promise<unknown>, outcome?: AuthOutcome): Promise<void> {
    this.submission.error.set('');
    try {
      if ((await save()) === null) return;
      this.modal.close(outcome);
      this.util.showSuccess(this.texts.success);
    } catch (error) {
      this.submission.error.set(refusalText(error, this.texts.failure));
      if (isRefusal(error) && ABOUT_A_FIELD.test(error.message)) this.choosesType.set(false);
    }
  }

  private person() {
    const { password, ...person } = this.form.getRawValue();
    return { ...trimmed(person), password };
  }
}

function createForm() {
  const text = (...validators: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators });
  return new FormGroup({
    first_name: text(CustomValidators.validateName),
    last_name: text(CustomValidators.validateName),
    email: text(Validators.required, CustomValidators.validateEmail),
    password: text(Validators.required, Validators.minLength(8)),
  });
}
