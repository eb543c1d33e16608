import { Component, booleanAttribute, computed, input, model, output } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { NewCustomer } from '~/models/customer';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { AuthStepComponent } from './auth-step-component';

const TYPES = [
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

/** Asks what a new account is for. */
@Component({
  selector: 'app-account-type-step',
  imports: [
    AuthStepComponent,
    ButtonComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    TranslatePipe,
  ],
  template: `
    <app-auth-step
      heading="How will you use VESK?"
      line="This helps us personalize your experience"
      [canGoBack]="!isSignedIn()"
      [canClose]="!isSignedIn()"
      (back)="back.emit()"
    >
      <form veskForm>
        <fieldset class="auth-choices">
          <legend class="visually-hidden">{{ 'How will you use VESK?' | translate }}</legend>
          @for (option of types(); track option.value) {
            <label class="auth-choice">
              <input
                type="radio"
                name="account-type"
                [value]="option.value"
                [checked]="option.value === type()"
                (change)="type.set(option.value)"
              />
              <vesk-image class="no-margin" width="40" [src]="'assets/svg/' + option.icon + '.svg'" />
              <span class="label">
                {{ option.label | translate }}
                <small>{{ option.description | translate }}</small>
              </span>
              @if (option.value === type()) {
                <vesk-image class="end" src="assets/svg/checkmark.svg" />
              }
            </label>
          }
        </fieldset>
        <vesk-error-message class="notice" [text]="error()" />
        <vesk-button
          class="primary full-width"
          text="Create Account"
          [disabled]="!type()"
          [action]="create()"
        />
      </form>
    </app-auth-step>
  `,
})
export class AccountTypeStepComponent {
  readonly type = model.required<NewCustomer['account_type'] | null>();
  readonly create = input.required<() => Promise<void>>();
  readonly error = input('');
  /** If set, the account exists: there is no way back, and no type for service providers. */
  readonly isSignedIn = input(false, { transform: booleanAttribute });
  readonly back = output();

  protected readonly types = computed(() =>
    TYPES.filter(({ value }) => !this.isSignedIn() || value !== 'pro'),
  );
}
