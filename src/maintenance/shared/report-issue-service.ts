import { Injectable, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { IssueReport, IssueReportType } from '~/models/issue-report';

const ALL_INCLUDES = [
  'members',
  'bookings',
  'maintenance_plans',
  'concierge_items',
  'room',
  'issue_report_activities',
  'room_objects',
];

/** The maintenance tasks, which the back end calls issue reports. `TaskWrites` changes them. */
@Injectable({ providedIn: 'root' })
export class ReportIssueService {
  private readonly http = inject(HttpClientService);

  /** All tasks but the archived ones. */
  readonly issueReports = this.list([], {
    'filters[include_archived]': false,
    includes: ['members', 'bookings'],
  });

  /** Like `issueReports`, but with everything that is linked to the tasks. */
  readonly issueReportsForExport = this.list(['export'], {
    'filters[include_archived]': false,
    includes: ALL_INCLUDES,
  });

  /** All tasks, the archived ones among them. */
  readonly archivedIssueReports = this.list(['archived'], {
    'filters[include_archived]': true,
    includes: ['members', 'bookings', 'maintenance_plans', 'concierge_items', 'room_objects'],
  });

  readonly issueReportTypes: QuerySource<IssueReportType[]> = {
    key: ['issue-report-types'],
    fetch: () => this.http.get('api/v1/customer/issue-report-types'),
    age: Infinity,
  };

  /** The tasks of one or several properties, with everything linked to them. */
  issueReportsAt(addressIds: number | readonly number[]): QuerySource<IssueReport[]> {
    const ids = [addressIds].flat();
    return this.list([ids.join()], { 'filters[address_ids]': ids, includes: ALL_INCLUDES });
  }

  issueReport(id: number): QuerySource<IssueReport> {
    return {
      key: ['issue-reports', 'detail', id],
      fetch: () => this.http.get(api`api/v1/customer/issue-reports/${id}?${{ includes: ALL_INCLUDES }}`),
      // Always read anew, since others work on the task, too.
      age: 0,
    };
  }

  private list(
    name: string[],
    filter: Record<string, boolean | (string | number)[]>,
  ): QuerySource<IssueReport[]> {
    return {
      key: ['issue-reports', 'list', ...name],
      fetch: () => this.http.get(api`api/v1/customer/issue-reports?${filter}`),
    };
  }
}
