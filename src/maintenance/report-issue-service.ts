import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { IssueReport } from '~/models/issue-report';

const ALL_INCLUDES = [
  ...['members', 'bookings', 'maintenance_plans', 'concierge_items'],
  ...['room', 'issue_report_activities', 'room_objects'],
];

/** The maintenance tasks, which the back end calls issue reports. Who changes one invalidates `['issue-reports']`. */
@Injectable({ providedIn: 'root' })
export class ReportIssueService {
  private readonly http = inject(HttpClientService);

  /** Of all properties, without the archived ones. */
  readonly issueReports: QuerySource<IssueReport[]> = {
    key: ['issue-reports', 'list'],
    fetch: () => {
      const filter = { 'filters[include_archived]': false, includes: ['members', 'bookings'] };
      return this.http.get(api`api/v1/customer/issue-reports?${filter}`);
    },
  };

  /** Of one property or of several, with all that hangs on them. */
  issueReportsAt(addressIds: number | readonly number[]): QuerySource<IssueReport[]> {
    const ids = [addressIds].flat();
    const filter = { 'filters[address_ids]': ids, includes: ALL_INCLUDES };
    return {
      key: ['issue-reports', 'list', ids.join()],
      fetch: () => this.http.get(api`api/v1/customer/issue-reports?${filter}`),
    };
  }
}
