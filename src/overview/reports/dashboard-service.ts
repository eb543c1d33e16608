import { Injectable, inject } from '@angular/core';
import { Subject } from 'rxjs';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import {
  type DashboardReport,
  type DashboardReportField,
  type DashboardReportFilter,
  type DashboardReportType,
  type FilterCondition,
  filtersOn,
  type ListedReport,
  type MapEvent,
  type ReportSort,
} from './dashboard-report';

export type FieldEntry = Pick<
  DashboardReportField,
  'dashboard_report_type_field_id' | 'field_name' | 'field_order' | 'is_field_visible'
>;

interface FilterEntry extends FilterCondition {
  dashboard_customer_report_field_id: number;
}

const SELECTED_REPORT = 'selectedReport';

/** The account's reports, the map's events and the features to promote. */
@Injectable({ providedIn: 'root' })
export class DashboardService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly newReportAdded = new Subject<ListedReport>();

  /** An account without reports gets the default ones. */
  readonly reports: QuerySource<ListedReport[]> = {
    key: ['reports', 'list'],
    fetch: async () => {
      const reports = await this.http.get<ListedReport[]>('api/v1/customer/dashboard/reports');
      return reports.length ? reports : this.resetDashboardWithNewDefaults();
    },
    age: 300_000,
  };

  readonly reportTypes: QuerySource<DashboardReportType[]> = {
    key: ['reports', 'types'],
    fetch: () => this.http.get('api/v1/customer/dashboard/reports/templates'),
  };

  readonly mapEvents: QuerySource<MapEvent[]> = {
    key: ['reports', 'map-events'],
    fetch: () => this.http.get('api/v1/customer/dashboard/map/events'),
  };

  /** The keys of the features that the back end wants promoted. */
  readonly spotlightedFeatures: QuerySource<string[]> = {
    key: ['reports', 'spotlighted-features'],
    fetch: () => this.http.get('api/v1/customer/spotlighted-features'),
  };

  report(id: number): QuerySource<DashboardReport> {
    return {
      key: ['reports', 'detail', id],
      fetch: () => this.http.get(api`api/v1/customer/dashboard/reports/${id}/report`),
    };
  }

  /** The report that this device has shown last. */
  selectedReport(): number | null {
    return Number(localStorage.getItem(SELECTED_REPORT)) || null;
  }

  selectReport(id: number): void {
    localStorage.setItem(SELECTED_REPORT, String(id));
  }

  resetDashboardWithNewDefaults(): Promise<ListedReport[]> {
    return this.http.post('api/v1/customer/dashboard/reports/defaults', {});
  }

  async addDashboardReport(body: { dashboard_report_type_id: number; name: string }): Promise<ListedReport> {
    const report = await this.http.post<ListedReport>('api/v1/customer/dashboard/reports', body);
    this.newReportAdded.next(report);
    return report;
  }

  async updateDashboardReport(
    body: { name: string } | { sort_by_field_keys: ReportSort[] },
    id: number,
  ): Promise<void> {
    await this.http.put(api`api/v1/customer/dashboard/reports/${id}`, body);
    await this.queries.refresh(this.report(id).key, ...('name' in body ? [this.reports.key] : []));
  }

  async updateDashboardReportFields(body: { fields: FieldEntry[] }, id: number): Promise<void> {
    await this.http.put(api`api/v1/customer/dashboard/reports/${id}/fields`, body);
    await this.queries.refresh(this.report(id).key);
  }

  /** Replaces the filters of a column, and keeps those of the other columns. */
  async filterColumn(
    { id }: DashboardReport,
    column: DashboardReportField,
    conditions: FilterCondition[],
  ): Promise<void> {
    const report = await this.queries.fetch(this.report(id), 0);
    const own = filtersOn(report, column);
    const filters = [
      ...conditions.map((condition) => entryOf({ ...condition, field_id: column.id })),
      ...report.settings.filters.filter((filter) => !own.includes(filter)).map(entryOf),
    ];
    const send = (filters: FilterEntry[]) => this.updateDashboardReportFilters({ filters }, id);
    try {
      // Sends an empty list first: only then does the platform drop a column's filter.
      if (!conditions.length) await send([]);
      await send(filters);
    } catch (error) {
      // Restores the filters. If this fails, too, the next try sends them from the report on the screen.
      if (!conditions.length) await send(report.settings.filters.map(entryOf)).catch(() => undefined);
      throw error;
    }
    await this.queries.refresh(this.report(id).key);
  }

  async deleteDashboardReport(id: number): Promise<void> {
    await this.http.delete(api`api/v1/customer/dashboard/reports/${id}`);
    await this.queries.refresh(this.reports.key);
    this.queries.remove(this.report(id).key);
  }

  private updateDashboardReportFilters(body: { filters: FilterEntry[] }, id: number): Promise<unknown> {
    return this.http.put(api`api/v1/customer/dashboard/reports/${id}/filters`, body);
  }
}

function entryOf({
  field_id,
  operator,
  value,
}: FilterCondition & Pick<DashboardReportFilter, 'field_id'>): FilterEntry {
  return { dashboard_customer_report_field_id: field_id, operator, value };
}
