import { Component, computed, effect, inject } from '@angular/core';
import { FormControl } from '@angular/forms';
import { query } from '~/core/data/query';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { formatCents } from '~/core/format/v-currency-pipe';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { centsOf } from '~/core/util/cents-of';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { paymentMethodItems } from '../shared/payment-methods';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';
import { EarlierCharge, SingleCharge } from '../shared/single-charge';
import { TransferDetailsComponent } from './transfer-details-component';

const ADD_METHOD = 'add-new-payment-method';

/** Adds prepaid credit from a card or bank account. Parameter: `paymentMethodId`, the method to offer first. */
@Component({
  selector: 'app-load-credit-page',
  imports: [
    ButtonComponent,
    CardComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    PlaceholderCardsComponent,
    SelectComponent,
    TransferDetailsComponent,
    TranslatePipe,
  ],
  templateUrl: './load-credit-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class LoadCreditPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly util = inject(UtilService);
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly charge = new SingleCharge(() => ({ name: 'credit' }));

  protected readonly methods = query(() => this.provider.methods);
  protected readonly usable = computed(() => paymentMethodItems(this.methods.data() ?? []));
  protected readonly items = computed(() => [
    ...this.usable(),
    { value: ADD_METHOD, viewValue: 'Add New Payment Method', icon: 'assets/svg/add-outline.svg' },
  ]);
  private readonly methodId = computed(() => {
    const wanted = this.params.get<number>('paymentMethodId');
    return (this.usable().find(({ value }) => value === wanted) ?? this.usable()[0])?.value ?? null;
  });

  protected readonly price = new FormControl('');
  protected readonly paymentMethod = new FormControl<number | string | null>(null);

  constructor() {
    effect(() => this.paymentMethod.reset(this.methodId()));
    keepEntered(this.price);
  }

  protected async changePaymentMethod(value: number | string): Promise<void> {
    if (value !== ADD_METHOD) return this.params.set({ paymentMethodId: value });
    this.paymentMethod.reset(this.methodId());
    await this.goToAddPaymentMethod();
  }

  protected readonly goToAddPaymentMethod = () =>
    this.panel.navigateTo('payment-methods/payment-method-form', {
      backPage: 'payment-methods/load-credit',
    });

  protected readonly addCredit = async () => {
    const amount = centsOf(this.price.value);
    const methodId = this.methodId();
    if (!amount || methodId === null) return this.util.showWarning('Please fill in all fields');
    try {
      await this.charge.send(amount, () => this.provider.addCredit(methodId, amount));
    } catch (error) {
      if (error instanceof EarlierCharge) return this.util.showWarning(error.message);
      return this.util.showError(failureWith('Error adding credit: {message}', error));
    }
    const isCard = this.methods.data()?.find(({ id }) => id === methodId)?.type === 'card';
    this.util.showSuccess(
      isCard
        ? 'Credit added successfully'
        : translate('{amount} is on its way from your bank.', { amount: formatCents(amount) }),
    );
    await this.panel.replacePage(this.params, 'billing-history');
  };
}
