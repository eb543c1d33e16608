import { TitleCasePipe } from '@angular/common';
import { Component, computed, DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { DividerComponent } from '~/ui-kit/layout/divider/divider-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import {
  type DashboardReport,
  type DashboardReportField,
  type FilterCondition,
  filtersOn,
  type SortDirection,
} from '../dashboard-report';
import { DashboardService } from '../dashboard-service';
import { settingsTitle, sortOf } from '../report-columns';
import { JOB_STATUS_OPTIONS, OPERATOR_ITEMS, SORT_TYPE_ITEMS } from './column-choices';
import { columnWrites, isJobStatusField } from './column-writes';

/** Whether to show a column, sort by it and filter it. Parameters: `reportId` and `fieldId`. */
@Component({
  selector: 'app-edit-report-column-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CheckboxComponent,
    DividerComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    SelectComponent,
    TextComponent,
    TitleCasePipe,
    TranslatePipe,
  ],
  templateUrl: './edit-report-column-page.html',
  styleUrl: './edit-report-column-page.scss',
})
export class EditReportColumnPage {
  private readonly dashboard = inject(DashboardService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly lifetime = inject(DestroyRef);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);

  private readonly id = Number(this.params.get('reportId'));
  protected readonly report = query(() => (this.id ? this.dashboard.report(this.id) : null));
  protected readonly field = computed(() =>
    this.report.data()?.settings.fields.find(({ id }) => id === Number(this.params.get('fieldId'))),
  );
  protected readonly titleInPanel = computed(() => settingsTitle(this.report.data()));

  protected readonly sortTypeItems = SORT_TYPE_ITEMS;
  protected readonly jobStatusOptions = JOB_STATUS_OPTIONS;
  protected readonly operatorItems = OPERATOR_ITEMS;
  protected readonly isJobStatusField = isJobStatusField;

  private readonly removed = signal<FilterCondition[]>([]);
  protected readonly filters = computed(() => {
    const [report, field] = [this.report.data(), this.field()];
    const stored = report && field ? filtersOn(report, field) : [];
    return stored.filter(
      ({ operator, value }) =>
        !this.removed().some((gone) => gone.operator === operator && gone.value === value),
    );
  });

  protected readonly form = new FormGroup({
    showColumn: new FormControl(true, { nonNullable: true }),
    sortByThisColumn: new FormControl(false, { nonNullable: true }),
    sortType: new FormControl<SortDirection>('asc', { nonNullable: true }),
    statuses: new FormControl<string[]>([], { nonNullable: true }),
    operator: new FormControl('', { nonNullable: true }),
    /** Enabled while a filter is being added. */
    value: new FormControl(
      { value: '', disabled: true },
      { nonNullable: true, validators: [Validators.required, CustomValidators.notBlank] },
    ),
  });
  protected readonly submission = new Submission(this.form, () => {
    const [report, field] = [this.report.data(), this.field()];
    return report && field && storedValues(report, field);
  });

  constructor() {
    effect(() => {
      const isMissing = !this.id || (!!this.report.data() && !this.field());
      if (isMissing) untracked(() => void this.navCtrl.navigateRoot('reports'));
    });
  }

  protected addFilter({ type }: DashboardReportField): void {
    this.form.controls.operator.reset(type === 'number' ? 'equals' : 'contains');
    this.form.controls.value.reset({ value: '', disabled: false });
    this.submission.hideErrors();
  }

  protected removeNewFilter(): void {
    this.form.controls.value.disable();
  }

  protected removeFilter(filter: FilterCondition): void {
    this.removed.update((removed) => [...removed, filter]);
    this.form.controls.statuses.setValue([]);
    this.form.controls.statuses.markAsDirty();
  }

  protected readonly saveChanges = this.submission.action(async () => {
    await this.submission.renew(this.report);
    const [report, field] = [this.report.data(), this.field()];
    if (!report || !field) return;
    try {
      await this.write(report, field);
    } catch (error) {
      this.util.showError(errorMessage(error));
      throw error;
    }
    this.util.showSuccess('Report updated successfully');
    if (this.lifetime.destroyed) return;
    if (this.inPanel()) this.panel.closeRightSidePanel();
    else await this.navCtrl.navigateRoot('overview');
  });

  private async write(report: DashboardReport, field: DashboardReportField): Promise<void> {
    const { operator, value, ...chosen } = this.form.getRawValue();
    const added = this.form.controls.value.enabled ? { operator, value } : null;
    const { sort, fields, filters } = columnWrites(report, field, { ...chosen, kept: this.filters(), added });
    if (sort) await this.dashboard.updateDashboardReport({ sort_by_field_keys: [sort] }, report.id);
    if (fields) await this.dashboard.updateDashboardReportFields({ fields }, report.id);
    if (filters) await this.dashboard.filterColumn(report, field, filters);
  }
}

function storedValues(report: DashboardReport, field: DashboardReportField) {
  const sort = sortOf(report, field);
  const [filter] = isJobStatusField(field) ? filtersOn(report, field) : [];
  return {
    showColumn: field.is_field_visible,
    sortByThisColumn: !!sort,
    sortType: sort ?? 'asc',
    statuses: filter?.value.split(',').map((status) => status.trim()) ?? [],
  };
}
