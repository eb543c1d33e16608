import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY, type QueryKey } from '~/core/data/query-keys';
import { settleWrite } from '~/core/data/settle-write';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import {
  type Employee,
  type EmployeeCampaign,
  type EmployeeCreditBalance,
  type EmployeeDetails,
  remainderOf,
} from './employee';

const EMPLOYEES = 'api/v1/customer/customer-employees';

interface CreditRemoval {
  employee_customer_id: number;
  credit_ids: number[];
}

/** Reads and changes staff, campaigns and employee credit. The company credit is the account's balance. */
@Injectable({ providedIn: 'root' })
export class EmployerService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  readonly employees: QuerySource<Employee[]> = {
    key: ['employees'],
    fetch: async () => {
      const employees = await this.http.get<Employee[]>(`${EMPLOYEES}?exclude_inactive=true`);
      return employees.filter((employee) => !employee.inactivated_at);
    },
    age: 180_000,
  };

  readonly balances: QuerySource<EmployeeCreditBalance[]> = {
    key: ['billing', 'employees'],
    fetch: () => this.http.get('api/v1/customer/employer/employee-credit-balance'),
  };

  readonly campaigns: QuerySource<EmployeeCampaign[]> = {
    key: ['campaigns'],
    fetch: () => this.http.get('api/v1/customer/customer-employee-campaigns'),
  };

  /** What to read again when the staff changes. */
  readonly staffKeys = [this.employees.key, this.balances.key];

  /** Reads past the cache. */
  listCampaigns(): Promise<EmployeeCampaign[]> {
    return this.queries.fetch(this.campaigns, 0);
  }

  addEmployee(body: EmployeeDetails): Promise<void> {
    return this.write(this.http.post(EMPLOYEES, body), this.staffKeys);
  }

  editEmployee(body: EmployeeDetails & { id: number }): Promise<void> {
    return this.write(
      this.http.put(api`api/v1/customer/customer-employees/${body.id}`, body),
      this.staffKeys,
    );
  }

  deleteEmployee(id: number): Promise<void> {
    return this.write(this.http.delete(api`api/v1/customer/customer-employees/${id}`), this.staffKeys);
  }

  /** The amounts are in cents. */
  addEmployeeCredit(body: {
    transfer_from: { type: 'Campaign'; id: number };
    transfer_to: { customer_id: number; amount: number }[];
  }): Promise<void> {
    return this.write(this.http.post('api/v1/customer/employer/add-employee-credit', body), MONEY);
  }

  /** Takes back the part that is not spent. */
  removeEmployeeCredit(body: CreditRemoval): Promise<void> {
    const removal = settleWrite(
      () => this.http.post('api/v1/customer/employer/cancel-employee-credit', body),
      () => this.isTakenBack(body),
    );
    return this.write(removal, MONEY);
  }

  private async isTakenBack({ employee_customer_id, credit_ids }: CreditRemoval): Promise<boolean> {
    const balances = await this.balances.fetch();
    const transfers = balances.find(({ customer }) => customer.id === employee_customer_id)?.transfers;
    const takenBack = transfers?.filter((sent) => sent.amount_cancelled > 0 && !remainderOf(sent)) ?? [];
    return credit_ids.every((id) => takenBack.some(({ credit_id }) => credit_id === id));
  }

  /** Reads again after a failure, too: the answer may be lost, or the screen may have been out of date. */
  private async write(request: Promise<unknown>, changed: readonly QueryKey[]): Promise<void> {
    try {
      await request;
    } finally {
      this.queries.invalidate(...changed);
    }
  }
}
