import { Component, computed, inject, input } from '@angular/core';
import { billPath } from '~/bills/shared/bill-path';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { query } from '~/core/data/query';
import { formatCents, VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { translate } from '~/core/translation/translation-service';
import type { JobDetail } from '~/models/job-detail';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { getInvoiceForJob, totalFeesOf } from '../shared/past-job-facts';

/** The bill of a private pro's job; until there is one, the quoted price. */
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
        <vesk-card-button [hideArrow]="!billPath()" (action)="goToInvoicePage()">
          <span class="lines">
            <span class="line">
              <vesk-image class="header-size" src="assets/svg/cash.svg" />
              <vesk-text [header]="invoice() ? 'Balance' : 'Quoted Price'" />
              @if (amount() !== null) {
                <span class="end header-inline">{{ amount() | vcurrency }}</span>
              }
            </span>
            <span class="secondary-body-inline">{{ text() }}</span>
          </span>
        </vesk-card-button>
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
  protected readonly invoice = computed(() =>
    getInvoiceForJob(this.invoices.data() ?? [], this.job().job.id),
  );
  private readonly quotedPrice = computed(() => this.job().booking.bookable_service.price);
  protected readonly amount = computed(() => {
    const invoice = this.invoice();
    if (!invoice) return this.quotedPrice();
    return invoice.full_paid ? null : -invoice.amount_due;
  });
  protected readonly text = computed(() => {
    const invoice = this.invoice();
    const name = this.job().homekeepers[0]?.first_name ?? '';
    if (!invoice) {
      return translate(
        '{name} has not sent you a bill or marked this job as paid. The job was quoted to cost {amount}. Ask them to send you a bill if want to pay for this job.',
        { name, amount: formatCents(this.quotedPrice()) },
      );
    }
    return invoice.full_paid
      ? translate('You paid a {amount} bill for this bill.', {
          amount: formatCents(invoice.amount + totalFeesOf(this.job(), invoice)),
        })
      : translate('{name} sent you a {amount} bill for this job', {
          name,
          amount: formatCents(invoice.amount_due),
        });
  });
  protected readonly billPath = computed(() => {
    const invoice = this.invoice();
    return invoice ? billPath(invoice) : null;
  });

  protected async goToInvoicePage(): Promise<void> {
    const [path, jobId] = [this.billPath(), this.job().job.id];
    if (path) await this.panel.navigateTo(path, { jobId, customBack: `past-private-job/${jobId}` });
  }
}
