import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { PageParams } from '~/core/navigation/page-params';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { PageComponent } from '~/shell/page/page-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { BillCardComponent } from '../bill-card/bill-card-component';
import { billedJobs } from '../billed-jobs';
import { openedBill, recipientOf } from '../opened-bill';
import { InvoicesService } from '../shared/invoices-service';
import { tellFailure } from '../tell-failure';
import { BillNotesComponent } from './bill-notes-component';

/** A paid bill. If it was opened by its uuid, only the document shows. Parameter: `customBack`. */
@Component({
  selector: 'app-bill-page',
  imports: [
    BillCardComponent,
    BillNotesComponent,
    ErrorMessageComponent,
    LoadErrorComponent,
    PageComponent,
    PlaceholderCardsComponent,
  ],
  template: `
    <app-page title="Paid Bill" canGoBack [customBack]="params.get('customBack')" padding="none">
      @if (shown(); as bill) {
        <app-bill-card
          form="paid"
          [bill]="bill"
          [jobs]="jobs.data() ?? []"
          [recipient]="recipient()"
          [linkPath]="ownBill() ? 'paid-bill/' + bill.id : null"
        >
          @if (notes.data(); as notes) {
            <app-bill-notes [invoiceId]="bill.id" [notes]="notes" (problem)="problem.set($event)">
              <vesk-error-message [text]="problem()" />
            </app-bill-notes>
          }
        </app-bill-card>
      } @else {
        <vesk-load-error [query]="reads"><vesk-placeholder-cards /></vesk-load-error>
      }
    </app-page>
  `,
})
export class BillPage {
  private readonly invoices = inject(InvoicesService);
  private readonly schedule = inject(ScheduleService);
  protected readonly params = inject(PageParams);

  private readonly bill = openedBill(({ full_paid }) => full_paid);
  protected readonly ownBill = computed(() => (this.params.get('uuid') ? undefined : this.bill.data()));
  protected readonly jobs = billedJobs(this.ownBill, (id) => this.schedule.jobDetailWithPayment(id));
  protected readonly notes = query(() => {
    const id = this.ownBill()?.id;
    return id ? this.invoices.getInvoiceNotes(id) : null;
  });
  protected readonly recipient = recipientOf(this.ownBill);
  protected readonly reads = together(this.bill, this.jobs, this.notes);
  /** The bill, once all is read: the total includes fees that only a job knows. */
  protected readonly shown = computed(() => {
    const bill = this.bill.data();
    const isWhole =
      (!this.ownBill()?.items.at(0)?.item_id || this.jobs.data()) && (!this.ownBill() || this.notes.data());
    return bill?.full_paid && isWhole ? bill : null;
  });
  protected readonly problem = signal('');

  constructor() {
    tellFailure(together(this.jobs, this.notes), 'Error fetching invoice {message}');
  }
}
