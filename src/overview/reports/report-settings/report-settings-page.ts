import { TitleCasePipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { query } from '~/core/data/query';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { filtersOn, OVERVIEW } from '../dashboard-report';
import { DashboardService } from '../dashboard-service';
import { listedColumns, settingsTitle, sortOf } from '../report-columns';
import { reportPath } from '../section-items';

/** What the rows of a report are called, by the key of its date column. */
const REPORT_TYPES: Partial<Record<string, string>> = {
  'job.date': 'jobs',
  'jobs.date': 'jobs',
  'maintenances.date': 'maintenances',
  'guest_reservation.check_in_date': 'reservations',
};

/**
 * A report's name and columns. Parameters: `dashboard_customer_report_id` (if not a number, the report behind the
 * Overview's map) and `cameFromReportAdded`.
 */
@Component({
  selector: 'app-report-settings-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    TextComponent,
    TitleCasePipe,
    TranslatePipe,
  ],
  templateUrl: './report-settings-page.html',
  styleUrl: './report-settings-page.scss',
})
export class ReportSettingsPage {
  private readonly dashboard = inject(DashboardService);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);

  protected readonly cameFromReportAdded = this.params.get('cameFromReportAdded') === true;

  private readonly givenId = Number(this.params.get('dashboard_customer_report_id'));
  protected readonly list = query(() => (this.givenId ? null : this.dashboard.reports));
  /** The report's id. NaN if there is none: the read then fails as for a deleted report. */
  private readonly id = computed(
    () => this.givenId || Number(this.list.data()?.find(({ name }) => name === OVERVIEW)?.id),
  );
  protected readonly isIdKnown = computed(() => !!this.givenId || !!this.list.data());
  protected readonly report = query(() => (this.isIdKnown() ? this.dashboard.report(this.id()) : null));

  protected readonly title = computed(() => settingsTitle(this.report.data()));
  protected readonly isOverview = computed(() => !this.givenId || this.report.data()?.name === OVERVIEW);
  protected readonly backPage = computed(() => (this.isOverview() ? 'overview' : reportPath(this.id())));
  protected readonly reportType = computed(
    () => REPORT_TYPES[this.report.data()?.settings.default_date_key ?? ''],
  );
  protected readonly columns = computed(() => {
    const report = this.report.data();
    if (!report) return [];
    return listedColumns(report).map((field) => ({
      field,
      sort: sortOf(report, field),
      filters: filtersOn(report, field),
    }));
  });

  protected goToEditReportName(): void {
    void this.panel.navigateTo('overview/edit-report-name', { reportId: this.id() });
  }

  protected goToEditReportColumn(fieldId: number): void {
    void this.panel.navigateTo('overview/edit-report-column', { reportId: this.id(), fieldId });
  }

  protected readonly goToReport = () => this.navCtrl.navigateForward(reportPath(this.id()));
}
