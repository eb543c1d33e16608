import { Injectable, inject } from '@angular/core';
import type { PagedSource } from '~/core/data/paged-query';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import { api } from '~/core/http/api';
import { isNotFound, othersRecord } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import { UtilService } from '~/core/util/util-service';
import type { Invoice, InvoiceNote, InvoicePaymentOption, NewInvoiceNote } from '~/models/invoice';

const INCLUDES = ['credits_to_use', 'amount_due', 'homekeeper_data', 'items', 'notifications'];

const PER_PAGE = 25;

export interface TeamInvoiceFilters {
  teamId: number;
  /** Without it: bills of every status. */
  status?: 'pending' | 'paid';
  jobId?: number;
}

export interface InvoiceFilters {
  status?: readonly ('pending' | 'paid')[];
  team_ids?: readonly number[];
  jobs_since_date?: string;
  jobs_until_date?: string;
  address_ids?: readonly number[];
}

/** The bills of pros, and notes on them. `InvoicePaymentsService` pays the bills. */
@Injectable({ providedIn: 'root' })
export class InvoicesService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  getInvoices({ teamId, status, jobId }: TeamInvoiceFilters): QuerySource<Invoice[]> {
    const wish = { team_ids: teamId, state: 'active', includes: 'items', status, job_ids: jobId };
    return {
      key: ['invoices', 'team', teamId, status ?? null, jobId ?? null],
      fetch: () =>
        this.http.get(api`api/v1/customer/invoices?${wish}&includes=amount_due,homekeeper_data,items`),
    };
  }

  /** The bills of all properties, or of one. */
  getPendingInvoices(addressId?: number): QuerySource<Invoice[]> {
    const wish = {
      status: 'pending',
      includes: ['amount_due', 'homekeeper_data', 'items'],
      address_ids: addressId,
    };
    return {
      key: ['invoices', 'pending', addressId ?? null],
      fetch: () => this.http.get(api`api/v1/customer/invoices?${wish}`),
    };
  }

  /** A page of the account's bills. A filter with an empty list does not filter. */
  getAllInvoices(filters: InvoiceFilters, perPage: number, page: number): QuerySource<ListPage<Invoice>> {
    const { status, team_ids, jobs_since_date, jobs_until_date, address_ids } = filters;
    const wish = { per_page: perPage, page, status, team_ids, jobs_since_date, jobs_until_date, address_ids };
    return {
      key: ['invoices', 'all', wish],
      fetch: () =>
        this.http.getPage(api`api/v1/customer/invoices?includes=homekeeper_data,items&state=active&${wish}`),
    };
  }

  /** Like `getAllInvoices`, but loads more while the list scrolls. */
  list(filters: InvoiceFilters): PagedSource<Invoice> {
    return {
      key: ['invoices', 'list', filters],
      perPage: PER_PAGE,
      fetch: (page) => this.getAllInvoices(filters, PER_PAGE, page).fetch(),
    };
  }

  /** Reads every matching bill, page after page and past the cache. */
  async getAllInvoicesPaginated(filters: InvoiceFilters, perPage = 100): Promise<Invoice[]> {
    const bills: Invoice[] = [];
    for (let page = 1; ; page++) {
      const { rows, total } = await this.getAllInvoices(filters, perPage, page).fetch();
      bills.push(...rows);
      if (total === null ? rows.length < perPage : page * perPage >= total) return bills;
    }
  }

  /** A bill with the credit that can pay it. Any payment changes the credit, so the bill is soon read anew. */
  detail(invoiceId: number | string): QuerySource<Invoice> {
    return {
      key: ['invoices', 'detail', invoiceId],
      fetch: () => this.getInvoiceById(invoiceId).catch(tellOwner),
      age: 2000,
    };
  }

  getInvoiceById(invoiceId: number | string): Promise<Invoice> {
    return this.http.get(api`api/v1/customer/invoices/${invoiceId}?${{ includes: INCLUDES }}`);
  }

  /** Reads a bill without a sign-in. */
  getInvoice(uuid: string): QuerySource<Invoice> {
    return {
      key: ['invoices', 'public', uuid],
      fetch: () => this.http.get(api`api/v1/vesk-website/invoices/${uuid}?includes=credits_to_use`),
    };
  }

  getPaymentOptions(uuid: string): QuerySource<InvoicePaymentOption[]> {
    return {
      key: ['invoices', 'payment-options', uuid],
      fetch: () => this.http.get(api`api/v1/vesk-website/invoices/${uuid}/payment-options`),
    };
  }

  getInvoiceNotes(invoiceId: number): QuerySource<InvoiceNote[]> {
    return {
      key: ['invoices', 'notes', invoiceId],
      fetch: () => this.http.get(api`api/v1/customer/invoice-notes?invoice_id=${invoiceId}`),
    };
  }

  async createInvoiceNote(note: NewInvoiceNote): Promise<void> {
    await this.http.post('api/v1/customer/invoice-notes', note);
    this.queries.invalidate(['invoices', 'notes', note.invoice_id]);
  }

  copyBillLink(path: string): Promise<void> {
    return this.util.copyToClipBoard(environment.customer_portal + path, { copied: 'Bill link copied' });
  }
}

function tellOwner(error: unknown): never {
  throw isNotFound(error) ? othersRecord('This bill belongs to another account.') : error;
}
