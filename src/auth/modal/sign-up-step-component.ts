import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { errorMessage } from '~/core/http/api-error';
import { ModalRef } from '~/core/modal/modal-ref';
import { AuthState } from '~/core/session/auth-state';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { NewCustomer } from '~/models/customer';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { Auth } from '../auth';
import { GuestAccountService } from '../guest-account-service';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';
import { AuthTabsComponent } from './auth-tabs-component';
import { SocialButtonsComponent } from './social-buttons-component';

const TEXTS = {
  'sign-up': { heading: 'Sign Up', line: '', button: 'Create Account' },
  'sign-up-to-book': { heading: 'Create Account to Book', line: '', button: 'Create Account' },
  convert: {
    heading: 'Save Your Account',
    line: 'Enter your details to keep your data',
    button: 'Save Account',
  },
};

/** A guest's account becomes a full one. Everybody else says in a second step what the new account is for. */
@Component({
  selector: 'app-sign-up-step',
  imports: [
    AuthStepComponent,
    AuthTabsComponent,
    ButtonComponent,
    ErrorMessageComponent,
    ImageComponent,
    InputComponent,
    ReactiveFormsModule,
    SocialButtonsComponent,
    TranslatePipe,
  ],
  templateUrl: './sign-up-step-component.html',
})
export class SignUpStepComponent {
  private readonly auth = inject(Auth);
  private readonly authState = inject(AuthState);
  private readonly guests = inject(GuestAccountService);
  private readonly modal = inject(ModalRef);
  protected readonly util = inject(UtilService);
  protected readonly steps = inject(AuthSteps);

  protected readonly isVisitor = !this.auth.isAuthenticated();
  protected readonly texts = TEXTS[this.steps.current() as keyof typeof TEXTS];
  protected readonly terms = environment.terms_url;
  protected readonly privacy = environment.privacy_url;

  protected readonly submitted = signal(false);
  protected readonly error = signal('');
  protected readonly form = new FormGroup({
    firstName: nameControl(),
    lastName: nameControl(),
    email: new FormControl(this.steps.email, {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
    password: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(8)],
    }),
  });

  protected readonly choosesType = signal(false);
  protected readonly type = signal<NewCustomer['account_type'] | null>(null);
  protected readonly types = [
    {
      value: 'regular',
      label: 'Consumer',
      icon: 'home',
      description: 'I want to book services for my home',
    },
    {
      value: 'rental',
      label: 'Rental',
      icon: 'key',
      description: 'I manage short-term rentals or vacation properties',
    },
    {
      value: 'company',
      label: 'Company',
      icon: 'business',
      description: 'I manage properties for a business or organization',
    },
    {
      value: 'pro',
      label: 'Service Provider',
      icon: 'construct',
      description: 'I provide cleaning or maintenance services',
    },
  ] as const;

  protected readonly submit = async () => {
    this.submitted.set(true);
    this.error.set('');
    if (this.form.invalid) return;
    if (!this.authState.isGuest()) {
      this.choosesType.set(true);
      return;
    }
    await this.finish(() => this.guests.convert(this.person()), 'Account saved successfully!');
  };

  protected readonly create = async () => {
    const type = this.type();
    if (!type) return;
    await this.finish(
      () => this.auth.signUp({ ...this.person(), account_type: type }),
      'Account created successfully!',
    );
  };

  protected returnToForm(): void {
    this.choosesType.set(false);
    this.type.set(null);
    this.error.set('');
  }

  protected signIn(): void {
    this.steps.email = this.form.getRawValue().email;
    this.steps.go('sign-in');
  }

  private async finish(save: () => Promise<void>, message: string): Promise<void> {
    this.error.set('');
    try {
      await save();
      this.modal.close();
      this.util.showSuccess(message);
    } catch (error) {
      this.error.set(errorMessage(error));
    }
  }

  private person() {
    const { firstName, lastName, email, password } = this.form.getRawValue();
    return { first_name: firstName.trim(), last_name: lastName.trim(), email: email.trim(), password };
  }
}

function nameControl() {
  return new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.minLength(2)],
  });
}
