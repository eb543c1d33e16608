import { Component, computed, inject, signal } from '@angular/core';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { ParseDateTimePipe } from '~/core/format/parse-date-time-pipe';
import { formatCents, VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import type { Question } from '~/shell/confirm/question';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import {
  balanceOf,
  creditLeft,
  type Employee,
  type EmployeeCreditTransfer,
  employeeName,
  remainderOf,
} from '../employee';
import { EmployerService } from '../employer-service';
import { openedEmployee } from '../opened-employee';
import { EMPLOYER_DASHBOARD } from '../shared/dashboard-path';

/** Shows an employee, with the transfers that are not used up. Parameter: `employeeId`. */
@Component({
  selector: 'app-employer-edit-employee-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    ImageComponent,
    LoadErrorComponent,
    PageComponent,
    ParseDateTimePipe,
    PlaceholderCardsComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './employer-edit-employee-page.html',
  styleUrl: '../employer-page.scss',
  styles: `
    .delete {
      padding: 8px;
      color: var(--vesk-red);
    }
  `,
})
export class EmployerEditEmployeePage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly confirmService = inject(ConfirmService);
  private readonly employer = inject(EmployerService);
  private readonly billing = inject(AccountBillingService);

  private readonly employee = openedEmployee();
  // Always read anew: employees spend at any time, and the question before a removal names a sum.
  private readonly balances = query(() => ({ ...this.employer.balances, age: 0 }));
  private readonly companyCredit = query(() => this.billing.balance);
  protected readonly reads = together(this.employee, this.balances, this.companyCredit);

  protected readonly shown = computed(() => {
    const employee = this.employee.data();
    const balances = this.balances.data();
    const company = this.companyCredit.data();
    if (!employee || !balances || !company) return undefined;
    const balance = balanceOf(employee, balances);
    return {
      employee,
      name: employeeName(employee),
      creditLeft: creditLeft(balance),
      transfers: balance?.transfers.filter((transfer) => remainderOf(transfer) > 0) ?? [],
      companyCredit: company.balance,
    };
  });
  protected readonly remainderOf = remainderOf;
  protected readonly error = signal('');

  protected goToEditEmployeeDetailsPage(): Promise<void> {
    return this.openForEmployee('employer-edit-employee-details');
  }

  protected readonly goToAddEmployeeCreditPage = () => this.openForEmployee('employer-add-employee-credit');

  protected goToAddCredit(): Promise<void> {
    return this.panel.navigateTo('employer-add-credit');
  }

  protected removeCredit(
    { employee_customer_id }: Employee,
    transfer: EmployeeCreditTransfer,
  ): Promise<void> {
    return this.askThenLeave({
      title: 'Remove Credit',
      body: translate(
        'Remove {amount} credit? This will allow you to add this credit for a different employee.',
        {
          amount: formatCents(remainderOf(transfer)),
        },
      ),
      backText: 'Go Back',
      confirmText: 'Confirm',
      isDestructive: true,
      confirmAction: () =>
        this.employer.removeEmployeeCredit({ employee_customer_id, credit_ids: [transfer.credit_id] }),
      onFailure: (message) => this.error.set(message),
    });
  }

  protected deleteEmployee(employee: Employee, creditLeft: number): Promise<void> {
    const name = employeeName(employee);
    const question = name
      ? translate('Are you sure you want to remove {name}? This action cannot be undone.', { name })
      : translate('Are you sure you want to remove this employee? This action cannot be undone.');
    const loss =
      creditLeft > 0
        ? translate('{amount} of credit stays with them. Remove it first to use it for others.', {
            amount: formatCents(creditLeft),
          })
        : '';
    return this.askThenLeave({
      title: 'Remove Employee',
      body: `${question} ${loss}`.trim(),
      backText: 'Cancel',
      confirmText: 'Remove Employee',
      isDestructive: true,
      confirmAction: () => this.employer.deleteEmployee(employee.id),
    });
  }

  private async askThenLeave(question: Question): Promise<void> {
    this.error.set('');
    if (await this.confirmService.confirm(question))
      await this.panel.returnTo(this.params, EMPLOYER_DASHBOARD);
  }

  private openForEmployee(path: string): Promise<void> {
    return this.panel.navigateTo(path, { employeeId: this.params.get('employeeId') });
  }
}
