import { Component, computed, DestroyRef, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SaveQueue } from '~/core/data/save-queue';
import { errorMessage, isNotFound } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { overviewPath } from '~/core/navigation/overview-path';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { hexColor } from '~/core/util/hex-color';
import { UtilService } from '~/core/util/util-service';
import { PropertyNeed } from '~/properties/shared/property-need';
import { WindowService } from '~/core/window/window-service';
import type { SelectItem } from '~/models/select-item';
import { isPastProgress, jobPath } from '~/schedule/shared/job-path';
import { ScheduleService } from '~/schedule/shared/schedule-service';
import { WayToSchedule } from '~/schedule/shared/way-to-schedule';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import type { DateRange } from '~/ui-kit/elements/daterange/date-range';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { HeaderDatepickerComponent } from '~/ui-kit/elements/header-datepicker/header-datepicker-component';
import { HeaderSelectComponent } from '~/ui-kit/elements/header-select/header-select-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { NO_DATA_TO_EXPORT } from '~/ui-kit/layout/table/no-data-to-export';
import { TableComponent } from '~/ui-kit/layout/table/table-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import { type FilterCondition, filtersOn, OVERVIEW } from '../dashboard-report';
import { DashboardService } from '../dashboard-service';
import { buildDashboardSectionItems, reportPath } from '../section-items';
import { customFilters, periodOf, presetFilters } from './date-filter';
import { nudgeCardOf } from './nudge-card';
import { buildRows, type CellLinks, type ReportRow, tableColumnsOf } from './report-rows';

const ROWS_AT_ONCE = 50;
const ADD_REPORT = 'overview/add-report';

/** One report as a table. Parameter: `reportId`; without it the report that was shown last, else the first. */
@Component({
  selector: 'app-reports-page',
  imports: [
    AlertComponent,
    CardButtonComponent,
    CardComponent,
    HeaderDatepickerComponent,
    HeaderSelectComponent,
    ImageComponent,
    LoadErrorComponent,
    PageHeaderComponent,
    PlaceholderCardsComponent,
    ScrollWrapperComponent,
    SmallButtonComponent,
    TableComponent,
    TextComponent,
    WrapperComponent,
  ],
  templateUrl: './reports-page.html',
  styleUrl: './reports-page.scss',
})
export class ReportsPage implements CellLinks {
  private readonly client = inject(ClientService);
  private readonly dashboard = inject(DashboardService);
  private readonly lifetime = inject(DestroyRef);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);
  private readonly propertyNeed = inject(PropertyNeed);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  private readonly wayToSchedule = inject(WayToSchedule);
  private readonly window = inject(WindowService);
  private readonly table = viewChild<TableComponent<ReportRow>>(TableComponent);

  protected readonly list = query(() => this.dashboard.reports);
  protected readonly reports = computed(() => this.list.data()?.filter(({ name }) => name !== OVERVIEW));
  protected readonly reportId = computed(() => {
    const ids = this.reports()?.map(({ id }) => id) ?? [];
    const wanted = Number(this.params.get('reportId')) || this.dashboard.selectedReport();
    return ids.find((id) => id === wanted) ?? ids[0];
  });
  protected readonly report = query(() => {
    const id = this.reportId();
    return id ? this.dashboard.report(id) : null;
  });
  protected readonly totalRows = computed(() => this.report.data()?.data.rows.length);
  private readonly properties = query(() => this.client.properties);
  private readonly features = query(() =>
    this.totalRows() === 0 ? this.dashboard.spotlightedFeatures : null,
  );

  protected readonly reportFilterItems = computed((): SelectItem<string>[] => [
    ...buildDashboardSectionItems(this.reports() ?? []).map(({ icon, activeIcon, label, target }) => ({
      value: target,
      viewValue: label,
      isName: true,
      icon: target === this.shownPath() ? activeIcon : icon,
    })),
    ...(this.window.isDesktopRes ? [] : [{ value: ADD_REPORT, viewValue: 'Add Report', icon: 'add' }]),
  ]);
  private readonly shownPath = computed(() => {
    const id = this.reportId();
    return id ? reportPath(id) : null;
  });
  protected readonly reportSwitch = new FormControl<string | null>(null);

  protected readonly dateField = computed(() => {
    const settings = this.report.data()?.settings;
    return settings?.fields.find(({ field_key }) => field_key === settings.default_date_key);
  });
  protected readonly period = computed(() => {
    const [report, field] = [this.report.data(), this.dateField()];
    return periodOf(report && field && filtersOn(report, field)[0]);
  });
  protected readonly dateRangeForm = new FormGroup({
    customStringSelect: new FormControl<DateRange['customStringSelect']>(null),
    start: new FormControl<DateRange['start']>(null),
    end: new FormControl<DateRange['end']>(null),
  });
  protected readonly dateChoices = new SaveQueue(
    (filters: FilterCondition[]) => this.saveDateFilter(filters),
    0,
    // Nothing to do after a failure: the field follows the stored value.
    () => undefined,
  );

  protected readonly columns = computed(() => {
    const report = this.report.data();
    return report && tableColumnsOf(report);
  });
  private readonly shownRowsCount = signal(ROWS_AT_ONCE);
  protected readonly currentRows = computed(() => this.rows(this.shownRowsCount()));

  protected readonly nudgeCard = computed(() => {
    const report = this.report.data();
    return report && nudgeCardOf(report, this.features.data() ?? [], this.wayToSchedule.path());
  });

  constructor() {
    effect(() => {
      const id = this.reportId();
      if (id) this.dashboard.selectReport(id);
      untracked(() => this.reportSwitch.setValue(this.shownPath()));
    });
    // Reads the list again if the report was deleted elsewhere.
    effect(() => {
      if (isNotFound(this.report.error())) void this.list.refetch();
    });
    // The field shows what is stored, also after a choice that failed.
    effect(() => {
      const period = this.period();
      if (!this.dateChoices.unsaved()) untracked(() => this.dateRangeForm.setValue(period));
    });
  }

  protected changeReportFilter(path: string): void {
    if (path === ADD_REPORT) {
      this.reportSwitch.setValue(this.shownPath());
      this.goToAddReport();
    } else if (path !== this.shownPath()) void this.navCtrl.navigateRoot(path);
  }

  protected saveStringDateFilter(key: string): void {
    this.dateChoices.push(presetFilters(key));
  }

  protected saveCustomDateFilter(range: { start: string; end: string }): void {
    if (range.end) this.dateChoices.push(customFilters(range));
  }

  private async saveDateFilter(filters: FilterCondition[]): Promise<void> {
    const [report, field] = [this.report.data(), this.dateField()];
    if (report && field) await this.dashboard.filterColumn(report, field, filters);
    this.shownRowsCount.set(ROWS_AT_ONCE);
    this.table()?.scrollTo(0);
  }

  private rows(count?: number): ReportRow[] {
    const report = this.report.data();
    const colors = new Map(this.properties.data()?.map(({ id, color }) => [id, hexColor(color)]));
    return report ? buildRows(report, colors, this, count) : [];
  }

  protected pageChange(): void {
    this.shownRowsCount.update((count) => count + ROWS_AT_ONCE);
  }

  protected async exportCSV(): Promise<void> {
    const table = this.table();
    if (table) await table.exportCsv(this.rows(), this.columns()?.titles);
    else this.util.showError(NO_DATA_TO_EXPORT);
  }

  protected goToAddReport(): void {
    this.goToPage(ADD_REPORT);
  }

  protected goToReportSettings(id: number): void {
    this.goToPage(`overview/report-settings/${id}`, { cameFromReportAdded: false });
  }

  protected followNudge(destination: string): void {
    if (this.checkIfHasProperties()) void this.navCtrl.navigateForward(destination);
  }

  goToAddress(addressId: number): void {
    void this.navCtrl.navigateForward(overviewPath(addressId));
  }

  goToScheduledJob(addressId: number, id: number): void {
    this.goToPage(jobPath({ id, addressId }), { backPage: this.shownPath() });
  }

  /** Looks up whether the job is over: the report's filters may let other jobs through, too. */
  goToPastJob(addressId: number, id: number): void {
    this.queries.fetch(this.schedule.jobDetail(id)).then(
      ({ job }) => {
        const isPast = isPastProgress(job.job_progress);
        const path = jobPath({ id, addressId, isPast, isPrivate: job.is_private });
        if (!this.lifetime.destroyed) this.goToPage(path, { backPage: this.shownPath() });
      },
      (error: unknown) => this.util.showError(errorMessage(error)),
    );
  }

  private goToPage(path: string, values = {}): void {
    if (this.checkIfHasProperties()) void this.panel.navigateTo(path, values);
  }

  private checkIfHasProperties(): boolean {
    const properties = this.properties.data();
    const hasNone = properties ? !properties.length : this.viewer.hasProperties() === false;
    if (hasNone) void this.propertyNeed.tell('Please add a property before viewing this page.');
    return !hasNone;
  }
}
