import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { ServiceTitlePipe } from '~/core/format/service-title-pipe';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { durationsOf, paymentsOf, totalFeesOf } from '~/job-history/shared/past-job-facts';
import type { Invoice } from '~/models/invoice';
import type { JobDetail } from '~/models/job-detail';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TelephonePipe } from '~/ui-kit/layout/pipes/telephone-pipe';
import { senderOf, totalOwed, whenAndWhere } from '../bill-facts';
import { PaymentLineComponent } from '../payment-line-component';
import { InvoicesService } from '../shared/invoices-service';

/**
 * A bill as a document. The component's content follows the signature.
 *
 *     <app-bill-card form="pending" [bill]="bill" [jobs]="jobs.data()" [linkPath]="'pending-bill/' + bill.id" />
 *     <app-bill-card form="thumbnail" heading="Invoice From" datePattern="MMM d yyyy" [bill]="bill" />
 */
@Component({
  selector: 'app-bill-card',
  imports: [
    CardComponent,
    ImageComponent,
    ParseDateTimePipe,
    PaymentLineComponent,
    ServiceTitlePipe,
    TelephonePipe,
    TitleCasePipe,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './bill-card-component.html',
  styleUrl: './bill-card-component.scss',
})
export class BillCardComponent {
  protected readonly invoices = inject(InvoicesService);

  readonly bill = input.required<Invoice>();
  /** "paid" lists the payments. "thumbnail" is like "pending", but without durations and with the platform's credit. */
  readonly form = input.required<'pending' | 'paid' | 'thumbnail'>();
  readonly heading = input('Bill From');
  readonly datePattern = input('MMM d');
  /** Replaces the client that the bill names. */
  readonly recipient = input<string | null>();
  /** The billed jobs, for the durations. The first job also has the payments. */
  readonly jobs = input<readonly JobDetail[]>([]);
  /** Offers "Copy Link" for this path. */
  readonly linkPath = input<string | null>();

  protected readonly sender = computed(() => senderOf(this.bill()));
  protected readonly items = computed(() =>
    this.bill().items.map((item) => ({
      name: item.service_details?.name,
      amount: item.amount ?? this.bill().amount,
      place: whenAndWhere(item, this.datePattern()),
      duration: durationsOf(
        this.jobs()
          .find(({ job }) => job.id === item.item_id)
          ?.homekeeper_jobs.at(0),
      ),
    })),
  );
  private readonly job = computed(() => this.jobs().at(0));
  protected readonly payments = computed(() => {
    const job = this.job();
    return job ? paymentsOf(job, this.bill()) : [];
  });
  protected readonly creditWithPro = computed(() => this.bill().amount - this.bill().amount_due);
  protected readonly platformCredit = computed(() =>
    this.form() === 'thumbnail' ? (this.bill().vesk_credit_amount ?? 0) : 0,
  );
  protected readonly total = computed(() => {
    const [bill, job] = [this.bill(), this.job()];
    if (this.form() === 'paid') return bill.amount + (job ? totalFeesOf(job, bill) : 0);
    return Math.max(0, totalOwed(bill) - this.platformCredit());
  });
}
