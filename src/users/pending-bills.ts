import { Injectable, inject } from '@angular/core';
import { InvoicesService } from '~/bills/shared/invoices-service';
import { QueryClient } from '~/core/data/query-client';
import { UtilService } from '~/core/util/util-service';

const TOAST_DURATION = 10_000;

/** Keeps a property with a pending bill from joining or leaving a group, since a group may have its own card. */
@Injectable({ providedIn: 'root' })
export class PendingBills {
  private readonly invoices = inject(InvoicesService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  /** Whether one of these properties has a pending bill. If so, the refusal is shown. */
  async forbid(address_ids: readonly number[], refusal: string): Promise<boolean> {
    if (!address_ids.length) return false;
    const bills = this.invoices.getAllInvoices({ address_ids, status: ['pending'] }, 1, 1);
    const { rows } = await this.queries.fetch(bills, 0);
    if (rows.length) this.util.showError(refusal, TOAST_DURATION);
    return rows.length > 0;
  }
}
