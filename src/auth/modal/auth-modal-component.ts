import { Component, inject } from '@angular/core';
import { FormDirective } from '~/core/forms/form-directive';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { AuthStepComponent } from './auth-step-component';
import { AuthSteps } from './auth-steps';
import { ForgotUsernameStepComponent } from './forgot-username-step-component';
import { GuestTypeStepComponent } from './guest-type-step-component';
import { NewCustomerStepComponent } from './new-customer-step-component';
import { ResetPasswordStepComponent } from './reset-password-step-component';
import { SignInStepComponent } from './sign-in-step-component';
import { SignUpStepComponent } from './sign-up-step-component';

/** The dialog that `AuthModalService` opens. The first step with a form loads the code of all such steps. */
@Component({
  selector: 'app-auth-modal',
  imports: [
    AuthStepComponent,
    ForgotUsernameStepComponent,
    FormDirective,
    GuestTypeStepComponent,
    LoaderComponent,
    NewCustomerStepComponent,
    ResetPasswordStepComponent,
    SignInStepComponent,
    SignUpStepComponent,
  ],
  template: `
    <!-- People who leave the dialog from another step are asked about a sign-up that they have begun. -->
    <form veskForm hidden [alsoChanged]="steps.holdsSignUp()"></form>
    @if (steps.current() === 'guest-type') {
      <app-guest-type-step />
    } @else {
      @defer (on immediate) {
        @switch (steps.current()) {
          @case ('sign-in') {
            <app-sign-in-step />
          }
          @case ('reset-password') {
            <app-reset-password-step />
          }
          @case ('forgot-username') {
            <app-forgot-username-step />
          }
          @case ('new-customer') {
            <app-new-customer-step />
          }
          @default {
            <app-sign-up-step />
          }
        }
      } @placeholder {
        <vesk-loader />
      } @error {
        <app-auth-step
          heading="No connection. Please check your internet and try again."
          canGoBack
          (back)="reload()"
        />
      }
    }
  `,
  styles: `
    :host {
      display: block;
      height: 100%;
    }
  `,
  providers: [AuthSteps],
})
export class AuthModalComponent {
  protected readonly steps = inject(AuthSteps);

  /** Reloads the document, since browsers do not retry code that has failed to load. */
  protected reload(): void {
    location.reload();
  }
}
