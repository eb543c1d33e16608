/*
 * Tells people what they would lose, and carries out the cancellation in steps that can stop
 * halfway. Balance and users are read ahead for an owner, the coming jobs only after
 * `cancellingAccount` is set, and `losses` turns the three reads into one text. Deleting then goes
 * from the form to the back end's check, the cancelled jobs, a fresh balance and at last the
 * account. Cancelling only the jobs takes a separate path through a dialog, with its own reads.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { EventsService } from '~/core/events/events-service';
import { formatCents } from '~/core/format/v-currency-pipe';
import { errorMessage } from '~/core/http/api-error';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import { pressAction } from '~/core/util/press-action';
import type { CardBooking } from '~/models/job-card';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { endNotice } from '~/schedule/shared/cancellation-fee';
import { ComingJobs } from '~/schedule/shared/coming-jobs';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import type { SuccessPageParams } from '~/shell/success/success-page-params';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { TwoColumnRowComponent } from '~/ui-kit/elements/two-column-row/two-column-row-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { LoaderComponent } from '~/ui-kit/layout/loader/loader-component';
import { ClientService } from '../shared/client-service';
import { UserService } from '~/users/shared/user-service';
import { CancellationService } from '../cancellation-service';

/**
 * `requiredTrue` accepts nothing but `true`, so the form is valid only once all three boxes are
 * ticked.
 */
const check = () => new FormControl(false, { nonNullable: true, validators: Validators.requiredTrue });

/** The two ways to stop: cancelling all jobs, and deleting the account. */
@Component({
  selector: 'app-cancellation-options-page',
  imports: [
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    LoadErrorComponent,
    LoaderComponent,
    PageComponent,
    TextComponent,
    TwoColumnRowComponent,
  ],
  templateUrl: './cancellation-options-page.html',
  styleUrl: '../../ui-kit/layout/loader/line-loader.scss',
})
export class CancellationOptionsPage {
  private readonly cancellation = inject(CancellationService);
  private readonly client = inject(ClientService);
  private readonly comingJobs = inject(ComingJobs);
  private readonly confirmService = inject(ConfirmService);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly panel = inject(RightSidePanelService);
  private readonly events = inject(EventsService);
  private readonly viewer = inject(Viewer);
  private readonly billing = inject(AccountBillingService);
  private readonly userService = inject(UserService);
  private readonly queries = inject(QueryClient);

  /** Never from the cache: whether a fee is due changes by the hour. */
  private readonly comingBookings: QuerySource<CardBooking[]> = {
    key: ['schedule', 'ending-with-account'],
    fetch: async () => this.comingJobs.bookingsAt(await this.client.getAddresses(true)),
    age: 0,
  };

  /** Only decides what the page offers: the back end checks the right itself. */
  protected readonly isAccountOwner = computed(() => this.viewer.role() === 'owner');
  protected readonly cancellingAccount = signal(false);
  protected readonly error = signal('');
  // Read early, so that nobody waits after asking to delete the account.
  private readonly balance = query(() => (this.isAccountOwner() ? this.billing.balance : null));
  private readonly users = query(() => (this.isAccountOwner() ? this.userService.users : null));
  /** Needs a call for each property, so it is read only once somebody wants to delete the account. */
  private readonly coming = query(() => (this.cancellingAccount() ? this.comingBookings : null));
  protected readonly reads = together(this.balance, this.users, this.coming);
  /**
   * An empty list counts as read: `!![]` is true, so an account without coming jobs is told too.
   * Only a missing answer keeps this false.
   */
  protected readonly isTold = computed(
    () => !!this.balance.data() && !!this.users.data() && !!this.coming.data(),
  );
  /**
   * In cents. A debt or a missing balance counts as no credit: -500 gives 0, and 2500 stays 2500.
   */
  private readonly credit = computed(() => Math.max(0, this.balance.data()?.balance ?? 0));
  /** What this person and others lose if the account is deleted. */
  protected readonly losses = computed(() => {
    const credit = this.credit();
    const others = (this.users.data() ?? []).filter(({ id }) => id !== this.viewer.userId()).length;
    // Parts that don't apply are `false` or empty and drop out before the join, so no stray spaces
    // remain. With no notice, no credit and one other user, only the sentence about that user is
    // left.
    return [
      endNotice(this.coming.data() ?? []),
      credit > 0 && translate('Your {amount} credit is lost.', { amount: formatCents(credit) }),
      others === 1 && translate('The other user loses the account too.'),
      others > 1 && translate('The {n} other users lose the account too.', { n: others }),
    ]
      .filter(Boolean)
      .join(' ');
  });
  protected readonly form = new FormGroup({ firstCheck: check(), secondCheck: check(), thirdCheck: check() });

  protected readonly stopCancellingAccount = () => this.cancellingAccount.set(false);

  // Returns no promise: the buttons of the question would not work while this button's action runs.
  protected readonly askToCancelAllJobs = () => void this.cancelAllJobs();
  protected readonly startCancellingAccount = () => this.cancellingAccount.set(true);

  protected readonly confirmAccountCancellation = async () => {
    if (this.form.invalid)
      return this.error.set('Please confirm above that you want to delete all account data.');
    this.error.set('');
    try {
      // Checks this first: nobody shall lose jobs for an account that can't be deleted.
      const { valid } = await this.cancellation.cancelAccountCheck();
      // Nothing is cancelled yet at this point. `await` keeps a failure to open the page inside
      // this `try`, so it is shown as an error.
      if (!valid) return await this.showCancellationFailed();
      // Keeps the credit that the page has named so far. `credit` follows the balance, which can
      // grow once the jobs are cancelled.
      const named = this.credit();
      // If a fee can't be charged, this fails with all jobs kept, and the account is not deleted
      // either.
      await this.cancellation.cancelAllCleanings({ must_pay_fees: true });
      const { balance } = await this.queries.fetch(this.billing.balance, 0);
      // Stops once more if money came back that nobody was told about. With 1000 named and 4000
      // now, the message speaks of 3000, and the account stays until the next press, which
      // compares with the credit known by then. An equal or lower balance goes straight on.
      if (balance > named) {
        return this.error.set(
          translate(
            'Your jobs are cancelled, and {amount} is back as credit. If you press again, it is lost with your account.',
            { amount: formatCents(balance - named) },
          ),
        );
      }
      await this.cancellation.cancelAccount();
    } catch (error) {
      return this.error.set(errorMessage(error));
    }
    // Outside the `try` and after every early return, so it is published only if the deletion
    // succeeded.
    this.events.publish('account:deleted');
  };

  private readonly cancelAllJobs = pressAction(async () => {
    // The body is handed over as a promise, so its reads don't delay the call that asks the
    // question.
    const isCancelled = await this.confirmService.confirm({
      title: 'Cancel All Jobs?',
      body: this.whatEnds(),
      backText: 'Go Back',
      confirmText: 'Cancel All Jobs',
      isDestructive: true,
      // Without `must_pay_fees`: a fee that can't be charged is owed, and the jobs are cancelled
      // all the same.
      confirmAction: () => this.cancellation.cancelAllCleanings(),
    });
    if (isCancelled) await this.wayToSchedule.open();
  });

  private async whatEnds(): Promise<string> {
    const properties = await this.client.getAddresses(true);
    const end = endNotice(await this.comingJobs.bookingsAt(properties));
    // Empty for one property; `trim` then removes the space that it would leave in front of the
    // notice.
    const where = properties.length > 1 ? translate('For all {n} properties.', { n: properties.length }) : '';
    const question = end
      ? `${where} ${end}`.trim()
      : translate('Are you sure you want to cancel all your current jobs?');
    // Cancelling the jobs does not switch this off, so one property with it is enough for the
    // warning. A property without the setting counts as off.
    const goesOn = properties.some((one) => one.address_automatic_booking_setting?.automatic_booking_enabled);
    return goesOn
      ? `${question} ${translate('Auto-schedule stays on, and books jobs for the next reservations.')}`
      : question;
  }

  private showCancellationFailed(): Promise<void> {
    return this.panel.navigateTo('success', {
      icon: 'warning',
      header: 'Cancellation Failed',
      body: 'You can only do this after all pending charges or credits have been resolved. Please give at least 72 hours after your last transaction to try this.',
      buttonText: 'Ok',
      buttonRoute: this.wayToSchedule.path(),
    } satisfies SuccessPageParams);
  }
}
