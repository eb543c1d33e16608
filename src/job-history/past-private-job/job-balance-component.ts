import { Component, computed, inject, input } from '@angular/core';
import { billPath } from '~/bills/shared/bill-path';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { query } from '~/core/data/query';
import { formatCents, VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import type { Invoice } from '~/models/invoice';
import type { JobDetail } from '~/models/job-detail';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { billsOfJob, totalFeesOf } from '../shared/past-job-facts';

/** The bills of a private pro's job. Without a bill, the quoted price. */
@Component({
  selector: 'app-job-balance',
  imports: [
    CardButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    TextComponent,
    VCurrencyPipe,
  ],
  template: `
    @if (invoices.data()) {
      <vesk-card class="subtle-zoom card-button-only">
        @for (line of lines(); track $index) {
          <vesk-card-button [hideArrow]="!line.path" (action)="goToInvoicePage(line.path)">
            <span class="lines">
              <span class="line">
                <vesk-image class="header-size" src="assets/svg/cash.svg" />
                <vesk-text [header]="line.header" />
                @if (line.amount !== null) {
                  <span class="end header-inline">{{ line.amount | vcurrency }}</span>
                }
              </span>
              <span class="secondary-body-inline">{{ line.text }}</span>
            </span>
          </vesk-card-button>
        }
      </vesk-card>
    } @else {
      <vesk-load-error [query]="invoices" />
    }
  `,
  styleUrl: '../sections/_section.scss',
  styles: '.lines { padding-block: 6px; }',
})
export class JobBalanceComponent {
  private readonly invoicesService = inject(InvoicesService);
  private readonly panel = inject(RightSidePanelService);

  readonly job = input.required<JobDetail>();

  protected readonly invoices = query(() => {
    const { team_id: teamId, job } = this.job();
    return teamId ? this.invoicesService.getInvoices({ teamId, jobId: job.id }) : null;
  });
  protected readonly lines = computed(() => {
    const bills = billsOfJob(this.invoices.data() ?? [], this.job().job.id);
    return bills.length ? bills.map((bill) => this.lineOf(bill)) : [this.quote()];
  });

  private quote() {
    const { homekeepers, booking } = this.job();
    const { price } = booking.bookable_service;
    const text = translate(
      price
        ? '{name} has not sent you a bill or marked this job as paid. The job was quoted to cost {amount}. Ask them to send you a bill if want to pay for this job.'
        : '{name} has not sent you a bill or marked this job as paid. Ask them to send you a bill if want to pay for this job.',
      { name: homekeepers[0]?.first_name ?? '', amount: formatCents(price) },
    );
    return { header: price ? 'Quoted Price' : 'Balance', amount: price || null, text, path: null };
  }

  private lineOf(bill: Invoice) {
    const text = bill.full_paid
      ? translate('You paid a {amount} bill for this bill.', {
          amount: formatCents(bill.amount + totalFeesOf(this.job(), bill)),
        })
      : translate('{name} sent you a {amount} bill for this job', {
          name: this.job().homekeepers[0]?.first_name ?? '',
          amount: formatCents(bill.amount_due),
        });
    const amount = bill.full_paid ? null : -bill.amount_due;
    return { header: 'Balance', amount, text, path: billPath(bill) };
  }

  protected async goToInvoicePage(path: string | null): Promise<void> {
    const jobId = this.job().job.id;
    if (path) await this.panel.navigateTo(path, { jobId, customBack: `past-private-job/${jobId}` });
  }
}
