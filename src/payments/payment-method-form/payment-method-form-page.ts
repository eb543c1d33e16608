import { Component, computed, inject, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { Steps } from '~/core/data/steps';
import { environment } from '~/core/environment/environment';
import { CustomValidators } from '~/core/forms/custom-validators';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { PaymentMethod } from '~/models/payment-method';
import type { SelectItem } from '~/models/select-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { CheckboxComponent } from '~/ui-kit/elements/checkbox/checkbox-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { CAPTCHA_UNSOLVED, CaptchaComponent } from '../shared/captcha-component';
import { CardFieldComponent } from '../shared/card-field/card-field-component';
import { cardErrorMessage, CardService } from '../shared/card-service';
import { isCard, paymentMethodItems } from '../shared/payment-methods';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';
import { wayBackToMethods } from '../way-back';
import { BankLinking } from './bank-linking';

export interface PaymentMethodFormParams {
  /** The group that gets the card, whether new or already the account's. */
  teamId?: number;
  /** Whether to explain why auto-schedule needs a payment method. */
  cameFromAutomaticBooking?: boolean;
  /** Whether the payment to `proId` at `addressId` opens again after a card is saved. */
  cameFromSendPayment?: boolean;
  proId?: number;
  addressId?: number;
  /** The page that needs the method, and opens again afterwards. */
  backPage?: string;
  /** Asks for the missing details of the bank account `paymentMethodId`, instead of adding a method. */
  action?: 'addMissingBankInfo';
  paymentMethodId?: number;
}

/** What is added: a new card, a bank account, or one of the account's cards to a group. */
type Way = 'card' | 'bank' | 'choose';

const ACCOUNT_WAYS: SelectItem<Way>[] = [
  { viewValue: 'Card', value: 'card' },
  { viewValue: 'Bank Account', value: 'bank' },
];
const GROUP_WAYS: SelectItem<Way>[] = [
  { viewValue: 'Add a new card', value: 'card' },
  { viewValue: 'Choose a card', value: 'choose' },
];

/** Adds a card or a bank account. */
@Component({
  selector: 'app-payment-method-form-page',
  imports: [
    AlertComponent,
    ButtonComponent,
    CaptchaComponent,
    CardComponent,
    CardFieldComponent,
    CheckboxComponent,
    ErrorMessageComponent,
    FormDirective,
    ImageComponent,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    RadioButtonComponent,
    SelectComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-method-form-page.html',
  styles: `
    vesk-alert p {
      margin: 4px 0 0;
    }
  `,
})
export class PaymentMethodFormPage {
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly cards = inject(CardService);
  private readonly panel = inject(RightSidePanelService);
  private readonly params = inject(PageParams);
  private readonly util = inject(UtilService);
  private readonly navBack = wayBackToMethods();
  protected readonly viewer = inject(Viewer);

  protected readonly opened = this.params.all() as PaymentMethodFormParams;
  protected readonly isAddMissingBankInfo = this.opened.action === 'addMissingBankInfo';
  protected readonly ways = computed(() => {
    if (this.opened.teamId) return GROUP_WAYS;
    return this.viewer.isAdmin() ? ACCOUNT_WAYS : [];
  });
  protected readonly callAddress = environment.schedule_call_url;

  protected readonly wayControl = new FormControl<Way>(this.isAddMissingBankInfo ? 'bank' : 'card', {
    nonNullable: true,
  });
  protected readonly way = toSignal(this.wayControl.valueChanges, { initialValue: this.wayControl.value });
  protected readonly isPrimaryCard = new FormControl(false, { nonNullable: true });
  protected readonly chosenCard = new FormControl<number | null>(null);
  protected readonly name = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, CustomValidators.notBlank],
  });
  protected readonly submission = new Submission(new FormGroup({ name: this.name }));

  protected readonly methods = query(() => (this.opened.teamId ? this.provider.methods : null));
  protected readonly cardItems = computed(() =>
    paymentMethodItems(this.methods.data()?.filter(isCard) ?? []),
  );

  private readonly captcha = viewChild.required(CaptchaComponent);
  private readonly cardField = viewChild.required(CardFieldComponent);
  private readonly steps = new Steps();
  protected readonly bank = new BankLinking(this.navBack);

  protected readonly submitCard = async () => {
    if (!this.checkCaptcha()) return;
    const { teamId } = this.opened;
    await (teamId && this.way() === 'choose' ? this.handleChooseCard(teamId) : this.saveNewCard());
  };

  protected readonly nextForBankAccount = () => {
    if (!this.checkCaptcha() || !this.submission.check()) return;
    const name = this.name.value.trim();
    // Returns no promise: while a button's action runs, the dialog could not be used.
    void (this.isAddMissingBankInfo
      ? this.bank.addMissingInfo(this.opened.paymentMethodId, name)
      : this.bank.addAccount(name));
  };

  protected goToContactConcierge(): void {
    void this.panel.navigateTo('contact-concierge', {
      title: 'Integrations Help',
      type: 'support.integration',
    });
  }

  protected goToScheduleCall(): void {
    void this.util.openUrl(this.callAddress);
  }

  private checkCaptcha(): boolean {
    const isSolved = this.captcha().isSolved();
    this.submission.error.set(isSolved ? '' : CAPTCHA_UNSOLVED);
    return isSolved;
  }

  private async saveNewCard(): Promise<void> {
    const { teamId } = this.opened;
    let card: PaymentMethod;
    try {
      card = await this.steps.run('card', async () => {
        const token = await this.cardField().createToken();
        return this.cards.saveCard({
          token,
          primary_payment_method: this.isPrimaryCard.value,
          account_team_id: teamId,
        });
      });
      if (teamId) await this.provider.associatePaymentMethodWithTeam(teamId, card.id);
    } catch (error) {
      return this.submission.error.set(cardErrorMessage(error));
    }
    await this.goToNextPage(card.is_primary);
  }

  private async handleChooseCard(teamId: number): Promise<void> {
    const id = this.chosenCard.value;
    if (id === null) return this.submission.error.set('Please select a card.');
    try {
      await this.provider.associatePaymentMethodWithTeam(teamId, id);
    } catch {
      this.submission.error.set('Error adding card to team.');
      return this.util.showError('Error adding card to team.');
    }
    await this.goToNextPage();
  }

  private goToNextPage(isPrimary = false): Promise<void> {
    const { teamId, cameFromSendPayment, proId, addressId, backPage } = this.opened;
    if (teamId) {
      this.util.showSuccess('Card added to team successfully.');
      return this.panel.returnTo(this.params, backPage ?? `team/${teamId}`);
    }
    if (cameFromSendPayment) {
      return this.panel.returnTo(this.params, backPage ?? 'get-started-send-payment', { proId, addressId });
    }
    return this.panel.replacePage(this.params, 'success', {
      header: 'Credit Card Added',
      body: isPrimary ? 'Card saved and added as primary payment method.' : '',
      buttonText: 'Ok',
      ...(backPage ? { returnTo: backPage } : { buttonRoute: 'more' }),
    });
  }
}
