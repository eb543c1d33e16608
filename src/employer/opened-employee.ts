import { inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import { isNotFound } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { leaveWhen } from '~/shell/panel/leave-when';
import { recordOf } from '~/users/shared/record-of';
import type { Employee } from './employee';
import { EmployerService } from './employer-service';
import { EMPLOYER_DASHBOARD } from './shared/dashboard-path';

/**
 * The employee that the page's parameter `employeeId` names. If there is none, or the employee is gone, the dashboard
 * replaces the page. Call it where `inject()` works.
 */
export function openedEmployee(): Query<Employee> {
  const employer = inject(EmployerService);
  const id = Number(inject(PageParams).get('employeeId'));
  const employees = query(() => (id ? employer.employees : null));
  const employee = recordOf(employees, id);
  leaveWhen(() => !id || isNotFound(employee.error()), EMPLOYER_DASHBOARD);
  return employee;
}
