import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { missingRecord } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { centsOf } from '~/core/util/cents-of';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { SelectItem } from '~/models/select-item';
import { PageComponent } from '~/shell/page/page-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { type MicroDeposits, PaymentMethodsProvider } from '../shared/payment-methods-provider';
import { wayBackToMethods } from '../way-back';

type Proof = 'amount' | 'code';

const PROOFS: SelectItem<Proof>[] = [
  { viewValue: 'Amount', value: 'amount' },
  { viewValue: 'Code', value: 'code' },
];

const required = () => new FormControl('', { nonNullable: true, validators: Validators.required });

/** Verifies a bank account by the small deposits that it got. Parameters: `paymentMethodId`, `backPage`. */
@Component({
  selector: 'app-validate-bank-account-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    InputComponent,
    PageComponent,
    RadioButtonComponent,
    TextComponent,
  ],
  templateUrl: './validate-bank-account-page.html',
})
export class ValidateBankAccountPage {
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly navBack = wayBackToMethods();

  protected readonly backPage = this.params.get<string>('backPage') ?? 'more';
  protected readonly proofs = PROOFS;
  protected readonly amountOrCode = new FormControl<Proof>('amount', { nonNullable: true });
  protected readonly proof = toSignal(this.amountOrCode.valueChanges, {
    initialValue: this.amountOrCode.value,
  });
  protected readonly form = new FormGroup({ value1: required(), value2: required() });
  protected readonly submission = new Submission(this.form);

  protected readonly validateBankAccount = async () => {
    if (!this.submission.check()) return;
    try {
      const id = this.params.get<number>('paymentMethodId');
      if (!id) throw missingRecord();
      const { status } = await this.provider.validateMicroDeposit(id, this.deposits());
      if (status === 'inactivated') {
        this.util.showError('Error validating bank account, please update your bank information.');
      } else {
        this.util.showSuccess('Bank account validated successfully.');
      }
    } catch (error) {
      return this.util.showError(failureWith('Error validating bank account. {message}', error));
    }
    await this.navBack();
  };

  protected selectAmountOrCode(proof: Proof): void {
    this.submission.reset();
    if (proof === 'code') this.form.controls.value2.disable();
    else this.form.controls.value2.enable();
  }

  private deposits(): MicroDeposits {
    const { value1, value2 } = this.form.getRawValue();
    if (this.proof() === 'code') {
      if (!value1.startsWith('SM')) throw new Error('Code must start with SM');
      return { code: value1 };
    }
    const amounts: [number, number] = [centsOf(value1) ?? 0, centsOf(value2) ?? 0];
    if (amounts.some((cents) => cents >= 100)) throw new Error('Amounts must be in cents (e.g., $0.20)');
    return { amounts };
  }
}
