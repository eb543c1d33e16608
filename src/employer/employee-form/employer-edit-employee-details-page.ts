import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { EmployeeDetails } from '../employee';
import { EmployerService } from '../employer-service';
import { openedEmployee } from '../opened-employee';
import { EmployeeFormComponent, type NameTexts } from './employee-form-component';

/** Changes an employee's names and e-mail address. Parameter: `employeeId`. */
@Component({
  selector: 'app-employer-edit-employee-details-page',
  imports: [EmployeeFormComponent, ErrorMessageComponent, LoadErrorComponent, PageComponent],
  template: `
    <app-page title="Edit Employee" canGoBack>
      @if (employee.data()) {
        <div class="fields">
          <app-employee-form
            #form
            buttonText="Save"
            [employee]="employee"
            [texts]="texts"
            [save]="saveChanges"
          />
          <vesk-error-message [text]="form.submission.error()" />
        </div>
      } @else {
        <vesk-load-error [query]="employee" />
      }
    </app-page>
  `,
})
export class EmployerEditEmployeeDetailsPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly employer = inject(EmployerService);

  protected readonly employee = openedEmployee();
  protected readonly texts: NameTexts = {
    firstName: { label: 'First name *', missing: "Please enter employee's first name" },
    lastName: { label: 'Last name *', missing: "Please enter employee's last name" },
  };

  protected readonly saveChanges = async (details: EmployeeDetails) => {
    await this.employer.editEmployee({ id: Number(this.params.get('employeeId')), ...details });
    await this.panel.leavePage(this.params);
  };
}
