import { Injectable, inject } from '@angular/core';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { Invoice } from '~/models/invoice';

const INCLUDES = ['credits_to_use', 'amount_due', 'homekeeper_data', 'items', 'notifications'];

/** The bills of pros. */
@Injectable({ providedIn: 'root' })
export class InvoicesService {
  private readonly http = inject(HttpClientService);

  getInvoiceById(invoiceId: number | string): Promise<Invoice> {
    return this.http.get(api`api/v1/customer/invoices/${invoiceId}?${{ includes: INCLUDES }}`);
  }
}
