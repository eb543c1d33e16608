import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { DashboardService } from '../dashboard-service';
import { refuseReservedName } from '../report-name';

/** Renames a report. Parameter: `reportId`. */
@Component({
  selector: 'app-edit-report-name-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
  ],
  templateUrl: './edit-report-name-page.html',
})
export class EditReportNamePage {
  private readonly dashboard = inject(DashboardService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);

  private readonly id = Number(this.params.get('reportId'));
  protected readonly report = query(() => (this.id ? this.dashboard.report(this.id) : null));

  protected readonly form = new FormGroup({
    name: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, CustomValidators.notBlank],
    }),
  });
  protected readonly submission = new Submission(this.form, this.report.data);

  protected readonly saveName = this.submission.action(async () => {
    const name = this.form.controls.name.value.trim();
    if (this.report.data()?.default_date_key) refuseReservedName(name);
    await this.dashboard.updateDashboardReport({ name }, this.id);
    await this.panel.returnTo(this.params, `overview/report-settings/${this.id}`);
  });

  constructor() {
    if (!this.id) void inject(CustomNavController).navigateRoot('reports');
  }
}
