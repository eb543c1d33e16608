import { Component, inject } from '@angular/core';
import { SingleCreation } from '~/core/data/single-creation';
import { PageParams } from '~/core/navigation/page-params';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import type { EmployeeDetails } from '../employee';
import { EmployerService } from '../employer-service';
import { openedEmployee } from '../opened-employee';
import { EMPLOYER_DASHBOARD } from '../shared/dashboard-path';
import { EmployeeFormComponent, type NameTexts } from './employee-form-component';

const employeeWords = (details: Record<'first_name' | 'last_name' | 'email', string | null>) => [
  details.first_name,
  details.last_name,
  details.email?.toLowerCase(),
];

/** Adds an employee by hand. With the parameter `employeeId` it edits that employee. */
@Component({
  selector: 'app-employer-add-employee-page',
  imports: [EmployeeFormComponent, ErrorMessageComponent, LoadErrorComponent, PageComponent],
  template: `
    <app-page canGoBack [title]="title">
      @if (employee && !employee.data()) {
        <vesk-load-error [query]="employee" />
      } @else {
        <div class="fields">
          <vesk-error-message [text]="form.submission.error()" />
          <app-employee-form
            #form
            [employee]="employee"
            [texts]="texts"
            [buttonText]="title"
            [save]="confirm"
          />
        </div>
      }
    </app-page>
  `,
})
export class EmployerAddEmployeePage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly employer = inject(EmployerService);

  private readonly id = Number(this.params.get('employeeId'));
  protected readonly employee = this.id ? openedEmployee() : undefined;
  protected readonly title = this.id ? 'Edit Employee' : 'Add Employee';
  protected readonly texts: NameTexts = {
    firstName: { label: 'First Name *', missing: "Please enter Client's first name" },
    lastName: { label: 'Last Name *', missing: "Please enter Client's last name" },
  };

  private readonly creation = new SingleCreation(this.employer.employees, (employee) =>
    employeeWords({
      first_name: employee.source_user_first_name,
      last_name: employee.source_user_last_name,
      email: employee.source_user_email,
    }),
  );

  protected readonly confirm = async (details: EmployeeDetails) => {
    if (this.id) await this.employer.editEmployee({ id: this.id, ...details });
    else
      await this.creation.save(employeeWords(details), {
        create: () => this.employer.addEmployee(details),
        update: (id) => this.employer.editEmployee({ id, ...details }),
      });
    await this.panel.returnTo(this.params, EMPLOYER_DASHBOARD);
  };
}
