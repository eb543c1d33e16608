/*
 * Drives the sign-up form on the way from a proposal to its booking. `next` checks the form,
 * refuses an email the proposal was not sent to, and hands the sign-up call to
 * `SignInToBook.book`, which runs it, then `markAsNoDeveloper`, then opens the booking. Errors
 * reach the person through two signals, `submission.error` and `termsError`. The fields must keep
 * their order, since `form` reads the proposal from `way`, and `submission` wraps `form`.
 */
import { Component, inject, signal } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { NameFieldsComponent } from '~/account/shared/name-fields-component';
import { Auth } from '~/auth/shared/auth';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { trimmed } from '~/core/forms/trimmed';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { pressAction } from '~/core/util/press-action';
import { UtilService } from '~/core/util/util-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { BookingFrameComponent } from './booking-frame-component';
import { SignInToBook } from './sign-in-to-book';

/**
 * Non-nullable, so `getRawValue()` yields plain strings and a reset brings back the starting value
 * instead of null.
 */
const required = (value = '') =>
  new FormControl(value, { nonNullable: true, validators: Validators.required });

/** Signs up the client of a proposal, and goes on to its booking. Parameters: `ProposalParams`. */
@Component({
  selector: 'app-create-account-to-book-page',
  imports: [
    BookingFrameComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    NameFieldsComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './create-account-to-book-page.html',
  styleUrl: './_form.scss',
})
export class CreateAccountToBookPage {
  private readonly auth = inject(Auth);
  private readonly client = inject(ClientService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);

  /**
   * Must be created before `form`. The callback is an arrow function that `book` calls after
   * sign-up, so it sees the page's injected services and the new session.
   */
  protected readonly way = new SignInToBook('create-account-to-book', () => this.markAsNoDeveloper());
  protected readonly form = new FormGroup({
    firstName: required(),
    lastName: required(),
    email: new FormControl(this.way.proposal?.customer.email ?? '', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.validateEmail],
    }),
    password: required(),
    terms: new FormControl(true, { nonNullable: true, validators: Validators.requiredTrue }),
  });
  protected readonly submission = new Submission(this.form);
  protected readonly termsUrl = environment.terms_url;
  protected readonly termsError = signal(false);

  /**
   * `check()` does not return early, so one press on an invalid form can also show a refusal or
   * the terms error. Both signals are rewritten on each run, which clears old messages. A refusal
   * hides the terms error: with a wrong email and unticked terms, the refusal alone is set.
   */
  protected readonly next = pressAction(async () => {
    const isValid = this.submission.check();
    const { firstName, lastName, email, password, terms } = this.form.getRawValue();
    const refusal = this.way.refusalOf(email);
    this.submission.error.set(refusal);
    this.termsError.set(!refusal && !terms);
    if (!isValid || refusal) return;
    // Names are trimmed, but the password goes as typed, since spaces may belong to it.
    const person = { ...trimmed({ first_name: firstName, last_name: lastName }), email, password };
    await this.way.book(email, (firstPage) =>
      this.auth.signUp({ ...person, account_type: 'regular', account_name: '' }, { firstPage }),
    );
  }, this.submission.error);

  /**
   * Passes the kept parameters on, so that the log-in page works with the same proposal.
   */
  protected logIn(): void {
    void this.navCtrl.navigateRoot('log-in-to-book', this.params.kept());
  }

  protected openTerms(): void {
    void this.util.openUrl(this.termsUrl);
  }

  /** Switches developer features off. If this fails, the booking goes on. */
  private async markAsNoDeveloper(): Promise<void> {
    // Read at call time, because the new account has no id before sign-up. The catch matters:
    // `book` awaits this call, so a rejection would end it before the booking opens.
    const id = this.viewer.accountId();
    if (id) await this.client.updateCustomer({ customer: { developer: false } }, id).catch(() => undefined);
  }
}
