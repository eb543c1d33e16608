import { Injectable, inject, signal } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { isRefusal } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { DirectPaymentPayload, InvoicePaymentPreview, InvoicePayPayload } from '~/models/invoice';
import { InvoicesService } from './shared/invoices-service';

/** Pays bills, each once: if an answer is lost, the bill itself shows whether the payment has arrived. */
@Injectable({ providedIn: 'root' })
export class InvoicePaymentsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly invoices = inject(InvoicesService);

  private readonly unanswered = new Set<number>();
  private readonly paid = signal<number | null>(null);

  readonly lastPaidId = this.paid.asReadonly();

  getPaymentPreview(payload: InvoicePayPayload): QuerySource<InvoicePaymentPreview> {
    return {
      key: ['payment-previews', 'bill', payload],
      fetch: () =>
        this.http.ask(api`api/v1/customer/invoices/${payload.invoice_id}/payment-preview`, payload),
      keep: 0,
    };
  }

  payInvoiceCardOnFile(payload: InvoicePayPayload): Promise<void> {
    return this.payOnce(api`api/v1/customer/invoices/${payload.invoice_id}/pay`, payload);
  }

  recordDirectPayment(payload: DirectPaymentPayload): Promise<void> {
    return this.payOnce(api`api/v1/vesk-website/invoices/${payload.invoice_uuid}/direct-payment`, payload);
  }

  /** Reads anew what a payment to a pro has changed, even if its answer was lost. */
  showPayment(): void {
    this.queries.markAllOld();
    this.queries.invalidate(...MONEY, ['jobs'], ['pros'], ['addresses']);
  }

  private async payOnce(path: string, payload: { invoice_id: number }): Promise<void> {
    const id = payload.invoice_id;
    const hasArrived = async () =>
      this.unanswered.has(id) && (await this.invoices.getInvoiceById(id)).full_paid;
    try {
      if (!(await hasArrived())) await this.http.post(path, payload);
    } catch (error) {
      if (!isRefusal(error)) this.unanswered.add(id);
      if (!(await hasArrived().catch(() => false))) {
        // Reads the bill anew: the credit may be gone, or somebody else may have paid.
        if (isRefusal(error)) this.queries.invalidate(['invoices', 'detail', id], ['invoices', 'public']);
        throw error;
      }
    }
    this.unanswered.delete(id);
    this.paid.set(id);
    this.showPayment();
  }
}
