import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { Invoice } from '~/models/invoice';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { ChoiceCardComponent } from '~/ui-kit/layout/choice-card/choice-card-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { pagePro } from '../paying/page-pro';
import { billPath } from '../shared/bill-path';
import { InvoicesService } from '../shared/invoices-service';

/** With at least this many pending bills, the page also links to all of them. */
const MANY_BILLS = 10;

/** Offers a pro's pending bills before a payment for a new job. Parameters: `proId`, `addressId`. */
@Component({
  selector: 'app-send-payment-or-pay-invoice-page',
  imports: [
    AlertComponent,
    ChoiceCardComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    TextComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  template: `
    <app-page title="Send Payment" canGoBack padding="none">
      @if (pendingInvoices.data(); as bills) {
        <div class="cards">
          <p class="intro body-inline">
            {{ 'Do you want to pay a pending bill or send payment for a new job?' | translate }}
          </p>
          <h2 class="section header-inline">{{ 'Send Payment for New Job' | translate }}</h2>
          @if (bills.length) {
            <vesk-alert>
              <vesk-text helper="Please pay all outstanding bills before sending payment for a new job." />
            </vesk-alert>
          } @else {
            <vesk-choice-card
              image="assets/img/salary.svg"
              [name]="'New Job' | translate"
              (chosen)="goToSendPayment()"
            />
          }
          <h2 class="section header-inline">{{ 'Send Payment for Pending Bills' | translate }}</h2>
          @for (bill of bills; track bill.id) {
            @let amount = bill.amount | vcurrency;
            @let date = bill.items.at(0)?.service_details?.date | parseDateTime: 'MMM d';
            <vesk-choice-card
              image="assets/img/alert.svg"
              [name]="'{amount} total for {date} job' | translate: { amount, date }"
              (chosen)="goToInvoice(bill)"
            />
          }
          @if (bills.length >= manyBills) {
            <vesk-choice-card
              image="assets/img/alert.svg"
              [name]="'View More' | translate"
              (chosen)="goToBillsPage()"
            />
          }
        </div>
      } @else {
        <vesk-load-error [query]="reads" />
      }
    </app-page>
  `,
  styleUrl: '../paying/_paying.scss',
})
export class SendPaymentOrPayInvoicePage {
  private readonly invoices = inject(InvoicesService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);

  private readonly payee = pagePro();
  protected readonly pendingInvoices = query(() => {
    const teamId = this.payee.pro()?.main_team_id;
    return teamId ? this.invoices.getInvoices({ teamId, status: 'pending' }) : null;
  });
  protected readonly reads = together(this.payee.pros, this.pendingInvoices);
  protected readonly manyBills = MANY_BILLS;

  protected goToSendPayment(): void {
    void this.panel.navigateTo('send-payment', {
      proId: this.payee.id,
      addressId: this.params.get('addressId'),
    });
  }

  protected goToInvoice(bill: Invoice): void {
    void this.panel.navigateTo(billPath(bill));
  }

  protected goToBillsPage(): void {
    void this.navCtrl.navigateRoot('bills');
  }
}
