import { Component, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ScrollWrapperComponent } from '~/shell/scroll-wrapper/scroll-wrapper-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { WrapperComponent } from '~/ui-kit/layout/wrapper/wrapper-component';
import type { EmployeeDetails } from '../employee';
import { EmployerService } from '../employer-service';
import { openedEmployee } from '../opened-employee';
import { EmployeeFormComponent, type NameTexts } from './employee-form-component';

/** Changes an employee's names and e-mail address. Parameter: `employeeId`. */
@Component({
  selector: 'app-employer-edit-employee-details-page',
  imports: [
    EmployeeFormComponent,
    ErrorMessageComponent,
    LoadErrorComponent,
    ScrollWrapperComponent,
    TopNavComponent,
    WrapperComponent,
  ],
  template: `
    <vesk-top-nav title="Edit Employee" canGoBack />
    <app-scroll-wrapper>
      <vesk-wrapper class="extra-top-padding">
        @if (employee.data(); as employee) {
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
      </vesk-wrapper>
    </app-scroll-wrapper>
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
