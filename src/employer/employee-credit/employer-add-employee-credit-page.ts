import { Component, inject } from '@angular/core';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { missingRecord } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { centsOf } from '~/core/util/cents-of';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { SingleCharge } from '~/payments/shared/single-charge';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { balanceOf, employeeName } from '../employee';
import { EmployerService } from '../employer-service';
import { openedEmployee } from '../opened-employee';

/** Gives a part of the company credit to an employee, out of the first campaign. Parameter: `employeeId`. */
@Component({
  selector: 'app-employer-add-employee-credit-page',
  imports: [
    ButtonComponent,
    CardComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './employer-add-employee-credit-page.html',
  styleUrl: '../employer-page.scss',
})
export class EmployerAddEmployeeCreditPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly employer = inject(EmployerService);
  private readonly billing = inject(AccountBillingService);

  protected readonly employee = openedEmployee();
  protected readonly companyCredit = query(() => this.billing.balance);
  protected readonly employeeName = employeeName;

  private readonly transfer = new SingleCharge(() => ({
    name: `employee-${Number(this.params.get('employeeId'))}`,
    read: () => this.readTransfers(),
  }));

  protected readonly form = new FormGroup({
    amount: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  protected readonly submission = new Submission(this.form);

  protected readonly addCredit = this.submission.action(async () => {
    const amount = centsOf(this.form.controls.amount.value) ?? 0;
    const customer_id = this.receiver().employee_customer_id;
    const [campaign] = await this.employer.listCampaigns();
    if (!campaign) throw new Error('Talk to your account manager about starting a new campaign.');
    await this.transfer.send(amount, () =>
      this.employer.addEmployeeCredit({
        transfer_from: { type: 'Campaign', id: campaign.id },
        transfer_to: [{ customer_id, amount }],
      }),
    );
    await this.panel.leavePage(this.params);
  });

  private async readTransfers() {
    const balance = balanceOf(this.receiver(), await this.employer.balances.fetch());
    return (balance?.transfers ?? []).map((sent) => ({ id: sent.credit_id, amount: sent.amount_sent }));
  }

  private receiver() {
    const employee = this.employee.data();
    if (!employee) throw missingRecord();
    return employee;
  }
}
