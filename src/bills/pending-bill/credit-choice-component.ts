import { Component, effect, input, output, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, Validators } from '@angular/forms';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { centsOf } from '~/core/util/cents-of';
import type { InvoiceCredit } from '~/models/invoice';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';

/** A credit that can pay a bill: says whether to use it, and how much of it. */
@Component({
  selector: 'app-credit-choice',
  imports: [CheckboxComponent, InputComponent, TranslatePipe, VCurrencyPipe],
  template: `
    @let title = credit().title | translate;
    @let fee = '({percent}% processing fee)' | translate: { percent: credit().processing_fee_percentage };
    <vesk-checkbox
      [label]="title + ' ' + fee"
      [checked]="cents() !== undefined"
      (checkedChange)="ticked.emit(!!$event)"
    />
    @if (cents() !== undefined) {
      <div class="amount" role="group" [attr.aria-label]="title">
        <vesk-input
          label="Amount"
          mask="currencyMask"
          errorMessage="Please enter an amount."
          [textSuffix]="'of {amount}' | translate: { amount: credit().available_amount | vcurrency }"
          [form]="field"
        />
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .amount {
      max-width: 240px;
      margin: 4px 0 0 28px;
    }
  `,
})
export class CreditChoiceComponent {
  readonly credit = input.required<InvoiceCredit>();
  /** Null for an empty field, undefined if the credit is not used. */
  readonly cents = input<number | null>();
  readonly ticked = output<boolean>();
  readonly typed = output<number | null>();

  protected readonly field = new FormControl<string | number>('', Validators.required);

  constructor() {
    effect(() => {
      const cents = this.cents() ?? null;
      if (cents !== centsOf(this.field.value))
        untracked(() => this.field.setValue(cents === null ? '' : cents / 100));
    });
    this.field.valueChanges.pipe(takeUntilDestroyed()).subscribe((text) => {
      if (centsOf(text) !== (this.cents() ?? null)) this.typed.emit(centsOf(text));
    });
  }
}
