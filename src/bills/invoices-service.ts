import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import type { Invoice } from '~/models/invoice';

const INCLUDES = ['credits_to_use', 'amount_due', 'homekeeper_data', 'items', 'notifications'];

const TIME_LIMIT = 60_000;

export interface TeamInvoiceFilters {
  teamId: number;
  /** Bills of every status without it. */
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

/** The bills of pros. */
@Injectable({ providedIn: 'root' })
export class InvoicesService {
  private readonly http = inject(HttpClientService);

  /** The bills of one pro's team. */
  getInvoices({ teamId, status, jobId }: TeamInvoiceFilters): QuerySource<Invoice[]> {
    const wish = { team_ids: teamId, state: 'active', includes: 'items', status, job_ids: jobId };
    return {
      key: ['invoices', 'team', teamId, status ?? null, jobId ?? null],
      fetch: () =>
        this.http.get(
          api`api/v1/customer/invoices?${wish}&includes=amount_due,homekeeper_data,items`,
          TIME_LIMIT,
        ),
    };
  }

  /** One page of the account's bills. A filter that is an empty list leaves nothing out. */
  getAllInvoices(filters: InvoiceFilters, perPage: number, page: number): QuerySource<ListPage<Invoice>> {
    const { status, team_ids, jobs_since_date, jobs_until_date, address_ids } = filters;
    const wish = { per_page: perPage, page, status, team_ids, jobs_since_date, jobs_until_date, address_ids };
    return {
      key: ['invoices', 'all', wish],
      fetch: () =>
        this.http.getPage(api`api/v1/customer/invoices?includes=homekeeper_data,items&state=active&${wish}`),
    };
  }

  getInvoiceById(invoiceId: number | string): Promise<Invoice> {
    return this.http.get(api`api/v1/customer/invoices/${invoiceId}?${{ includes: INCLUDES }}`);
  }
}
