import { Component, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import { BillCardComponent } from '../bill-card/bill-card-component';
import { ClientHubService } from '../shared/client-hub-service';
import { InvoicesService } from '../shared/invoices-service';
import { whenUnreadable } from '../when-unreadable';

/** Shows only a bill's card. Parameter: `invoiceUuId` in the path. */
@Component({
  selector: 'app-invoice-thumbnail-page',
  imports: [BillCardComponent],
  template: `
    <div class="sheet light-look">
      @if (invoice.data(); as bill) {
        <app-bill-card form="thumbnail" heading="Invoice From" datePattern="MMM d yyyy" [bill]="bill" />
      }
    </div>
  `,
  styleUrl: './_thumbnail.scss',
})
export class InvoiceThumbnailPage {
  private readonly clientHub = inject(ClientHubService);
  private readonly invoices = inject(InvoicesService);

  private readonly uuid = inject(PageParams).get<string>('invoiceUuId') ?? '';
  protected readonly invoice = query(() => this.invoices.getInvoice(this.uuid));

  constructor() {
    whenUnreadable(this.invoice, () => this.clientHub.goToErrorPage());
  }
}
