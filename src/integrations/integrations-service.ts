import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import type { QueryRoot } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { CustomField, CustomFieldModel } from './custom-field';

/** The records whose values can be written: where they are sent, and what shows them. */
const RECORDS = {
  Address: ['addresses', 'addresses'],
  GuestReservation: ['guest-reservations', 'reservations'],
  Booking: ['bookings', 'bookings'],
  Job: ['bookings', 'bookings'],
  IssueReport: ['issue-reports', 'issue-reports'],
  Task: ['issue-reports', 'issue-reports'],
} satisfies Record<string, [path: string, QueryRoot]>;

/** What the account has connected or added to its records. */
@Injectable({ providedIn: 'root' })
export class IntegrationsService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** Of one kind of record, or of all. */
  customFields(model?: CustomFieldModel): QuerySource<CustomField[]> {
    return {
      key: ['custom-fields', model ?? ''],
      fetch: () => this.http.get(api`api/v1/customer/custom-fields?${{ model_type: model }}`),
    };
  }

  async updateCustomFieldValues(
    body: { custom_fields: Record<string, unknown> },
    kind: keyof typeof RECORDS,
    { id }: { id: number },
  ): Promise<void> {
    const [path, root] = RECORDS[kind];
    await this.http.put(`api/v1/customer/${path}` + api`/${id}`, body);
    this.queries.invalidate([root]);
  }
}
