import { Component, computed, inject, viewChild } from '@angular/core';
import { merge, Subject, timer } from 'rxjs';
import { SignInFirstComponent } from '~/auth/shared/sign-in-first-component';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { isRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { UtilService } from '~/core/util/util-service';
import { isCard } from '~/payments/shared/payment-methods';
import { PaymentMethodsProvider } from '~/payments/shared/payment-methods-provider';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { BillCardComponent } from '../bill-card/bill-card-component';
import { BillNotesComponent } from '../bill/bill-notes-component';
import { billedJobs } from '../billed-jobs';
import { CANNOT_OPEN, openedBill, recipientOf } from '../opened-bill';
import { InvoicesService } from '../shared/invoices-service';
import { tellFailure } from '../tell-failure';
import { PayBillComponent } from './pay-bill-component';

const ERROR_MS = 10_000;

/**
 * An unpaid bill. Its account can pay it and write notes; other people with its link can only read it. Parameter:
 * `customBack`.
 */
@Component({
  selector: 'app-pending-bill-page',
  imports: [
    BillCardComponent,
    BillNotesComponent,
    LoadErrorComponent,
    PageComponent,
    PayBillComponent,
    PlaceholderCardsComponent,
    SignInFirstComponent,
  ],
  template: `
    <app-page title="Bill" canGoBack [customBack]="params.get('customBack')" padding="none">
      <div class="cards">
        @let written = notes.data();
        @if (written && terms(); as terms) {
          <app-bill-card
            form="pending"
            [bill]="terms.bill"
            [jobs]="jobs.data() ?? []"
            [recipient]="recipient()"
            [linkPath]="'pending-bill/' + terms.bill.id"
          >
            <app-bill-notes
              [invoiceId]="terms.bill.id"
              [notes]="written"
              [firstCount]="3"
              (problem)="showProblem($event)"
            />
          </app-bill-card>
          <app-pay-bill [terms]="terms" />
        } @else if (othersBill(); as bill) {
          <app-bill-card form="pending" [bill]="bill" />
          <app-sign-in-first
            [text]="
              auth.isAnonymous()
                ? 'Please log into your VESK account to pay this bill.'
                : 'This bill belongs to another account.'
            "
          />
        } @else {
          <vesk-load-error [query]="reads">
            <vesk-placeholder-cards [count]="2" />
          </vesk-load-error>
        }
      </div>
    </app-page>
  `,
  styleUrl: '../paying/_paying.scss',
})
export class PendingBillPage {
  private readonly invoices = inject(InvoicesService);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  private readonly schedule = inject(ScheduleService);
  private readonly util = inject(UtilService);
  protected readonly auth = inject(AuthState);
  protected readonly params = inject(PageParams);
  private readonly form = viewChild(PayBillComponent);

  private readonly opened = openedBill(({ full_paid }) => !full_paid || !!this.form()?.isPaying());
  /** The bill, if it is the account's own: only its own account can read it by id. */
  private readonly own = !this.params.get('uuid')
    ? this.opened
    : query(() => {
        const id = this.opened.data()?.id;
        return id && this.auth.signedIn() ? this.invoices.detail(id) : null;
      });
  protected readonly othersBill = computed(() =>
    !this.auth.signedIn() || isRefusal(this.own.error()) ? this.opened.data() : undefined,
  );

  private readonly options = query(() => {
    const uuid = this.own.data()?.uuid;
    return uuid ? this.invoices.getPaymentOptions(uuid) : null;
  });
  private readonly methods = query(() => (this.own.data() ? this.paymentMethods.methods : null));
  protected readonly jobs = billedJobs(this.own.data, (id) => this.schedule.jobDetail(id));
  /** The page waits for the notes: they stand above the form, and would move its button under the finger. */
  protected readonly notes = query(() => {
    const id = this.own.data()?.id;
    return id ? this.invoices.getInvoiceNotes(id) : null;
  });
  protected readonly recipient = recipientOf(this.own.data);
  private readonly details = together(this.options, this.methods, this.jobs, this.notes);
  protected readonly reads = together(this.opened, this.own, this.details);

  protected readonly terms = computed(() => {
    const [bill, options, methods] = [this.own.data(), this.options.data(), this.methods.data()];
    const hasJob = !bill?.items.at(0)?.item_id || this.jobs.data();
    return bill && options && methods && hasJob ? { bill, options, cards: methods.filter(isCard) } : null;
  });

  private readonly triedAgain = new Subject<void>();

  constructor() {
    tellFailure(this.details, CANNOT_OPEN);
  }

  /** The toast disappears with the next try. */
  protected showProblem(message: string): void {
    if (message) this.util.showError(message, merge(timer(ERROR_MS), this.triedAgain));
    else this.triedAgain.next();
  }
}
