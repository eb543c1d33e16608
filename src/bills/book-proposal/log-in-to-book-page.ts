/*
 * Lets an existing client log in by password, or through the password recovery dialog, before
 * booking a proposal. Both ways end in `SignInToBook.book`: `next` passes it a log-in call, while
 * `recoverPassword` gets there through `bookIfClient`, which first checks who is signed in. Either
 * may restart the application, and `way.firstPage` then leaves the parameters for this page to
 * resume from. Messages about the form and the log-in share `submission.error`, shown under the
 * fields.
 */
import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Auth } from '~/auth/shared/auth';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { failureText } from '~/auth/shared/failure-text';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { BookingFrameComponent } from './booking-frame-component';
import { SignInToBook } from './sign-in-to-book';

/** Signs in the client of a proposal, and goes on to its booking. Parameters: `ProposalParams`. */
@Component({
  selector: 'app-log-in-to-book-page',
  imports: [
    BookingFrameComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    TranslatePipe,
  ],
  template: `
    <app-booking-frame [proposal]="way.proposal">
      <form [veskForm]="submission">
        <vesk-card>
          <div class="fields">
            <h2 class="header-inline">{{ 'Log In to Book' | translate }}</h2>
            <vesk-input
              label="Email"
              type="email"
              autoComplete="username"
              icon="assets/svg/mail.svg"
              errorMessage="Please enter a valid email"
              [form]="form.controls.email"
            />
            <vesk-input
              label="Password"
              type="password"
              autoComplete="current-password"
              icon="assets/svg/lock-closed.svg"
              errorMessage="Please enter a password"
              [form]="form.controls.password"
            />
            <button type="button" class="action-body-inline" (click)="recoverPassword()">
              {{ 'Forgot Password?' | translate }}
            </button>
            <vesk-error-message [text]="submission.error()" />
          </div>
        </vesk-card>
        <vesk-button class="primary full-width" text="Next" [action]="next" />
      </form>
    </app-booking-frame>
  `,
  styleUrl: './_form.scss',
})
export class LogInToBookPage {
  private readonly auth = inject(Auth);
  private readonly authModal = inject(AuthModalService);

  /**
   * Given no callback, so nothing runs between signing in and booking. `form` below reads its
   * proposal, so this field has to come first.
   */
  protected readonly way = new SignInToBook('log-in-to-book');
  protected readonly form = new FormGroup({
    email: new FormControl(this.way.proposal?.customer.email ?? '', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
    password: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly submission = new Submission(this.form);

  /**
   * Has its own catch, because a failed log-in needs the wording about email and password.
   * Failures to open the booking do not arrive here: `ProposalBooking.goToBookJob` turns them into
   * toasts.
   */
  protected readonly next = async () => {
    const isValid = this.submission.check();
    const { email, password } = this.form.getRawValue();
    // An empty refusal also clears the message of an earlier attempt, and the next line reads the
    // signal back to decide whether to stop.
    this.submission.error.set(this.way.refusalOf(email));
    if (!isValid || this.submission.error()) return;
    try {
      // If `login` resolves with null, `book` forgets the account step and opens nothing, so
      // another press logs in again.
      await this.way.book(email, (firstPage) => this.auth.login({ username: email, password }, firstPage));
    } catch (error) {
      const mismatch =
        'The email and password you entered did not match our records. Please double-check and try again.';
      this.submission.error.set(failureText(error, mismatch));
    }
  };

  /** Goes on to the booking if the person has signed in from the dialog. */
  protected async recoverPassword(): Promise<void> {
    // Hands over the email typed so far, even an invalid one. `firstPage` is an arrow function
    // held in a field, so it can be passed without binding.
    await this.authModal.recoverPassword(this.form.controls.email.value, this.way.firstPage);
    // Closing the dialog without signing in is harmless: `bookIfClient` then finds no matching
    // person and returns, leaving the form as it was.
    await this.way.bookIfClient();
  }
}
