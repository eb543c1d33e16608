import { Component, computed, DestroyRef, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { DashboardService } from '../dashboard-service';
import { refuseReservedName } from '../report-name';
import { reportPath } from '../section-items';

/** Makes a report of one of the types that the back end offers, and shows it. */
@Component({
  selector: 'app-add-report-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
  ],
  templateUrl: './add-report-page.html',
})
export class AddReportPage {
  private readonly dashboard = inject(DashboardService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);
  private readonly navCtrl = inject(CustomNavController);
  private readonly queries = inject(QueryClient);

  protected readonly reports = query(() => this.dashboard.reports);
  protected readonly reportTypes = query(() => this.dashboard.reportTypes);
  protected readonly reportTypeItems = computed(() => {
    const reports = this.reports.data();
    if (!reports) return undefined;
    const hasOverviewReport = reports.some((report) => !report.default_date_key);
    return this.reportTypes
      .data()
      ?.filter(({ key }) => key !== 'overview' || !hasOverviewReport)
      .map(({ id, display_name }) => ({ value: id, viewValue: display_name }));
  });

  protected readonly form = new FormGroup({
    reportType: new FormControl<number | null>(null, Validators.required),
    reportName: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
  });
  protected readonly submission = new Submission(this.form);
  private readonly steps = new Steps();
  /** The name that was last sent for each report type. */
  private readonly storedNames = new Map<number, string>();

  protected populateReportName(id: number): void {
    this.form.controls.reportName.setValue(this.typeOf(id)?.display_name ?? '');
  }

  protected readonly addReport = this.submission.action(async () => {
    const type = this.typeOf(this.form.controls.reportType.value);
    if (!type) return;
    const name = this.form.controls.reportName.value.trim();
    if (type.key !== 'overview') refuseReservedName(name);
    const id = await this.create(type.id, name);
    this.dashboard.selectReport(id);
    await Promise.all([this.queries.fetch(this.dashboard.report(id), 0), this.readReports()]);
    if (this.lifetime.destroyed) return;
    // Leaves no way back to the form.
    await (this.inPanel()
      ? this.navCtrl.navigateForward(reportPath(id))
      : this.navCtrl.navigateRoot(reportPath(id)));
  });

  /** Creates the report, or renames the one of this type that a failed press has already created. */
  private async create(type: number, name: string): Promise<number> {
    const former = this.reports.data()?.map(({ id }) => id);
    const report = await this.steps.create(
      `report of type ${type}`,
      () => {
        this.storedNames.set(type, name);
        return this.dashboard.addDashboardReport({ dashboard_report_type_id: type, name });
      },
      async () =>
        (await this.readReports()).find(
          (other) => !former?.includes(other.id) && other.name === this.storedNames.get(type),
        ),
    );
    if (name !== this.storedNames.get(type)) await this.dashboard.updateDashboardReport({ name }, report.id);
    this.storedNames.set(type, name);
    return report.id;
  }

  private readReports() {
    return this.queries.fetch(this.dashboard.reports, 0);
  }

  private typeOf(id: number | null) {
    return this.reportTypes.data()?.find((type) => type.id === id);
  }
}
