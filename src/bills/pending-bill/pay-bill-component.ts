import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import { query } from '~/core/data/query';
import { controlOf } from '~/core/forms/control-of';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { AlertComponent } from '~/ui-kit/elements/alert/alert-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { InvoicePaymentsService } from '../invoice-payments-service';
import { PaymentSummaryComponent } from '../paying/payment-summary-component';
import { TypingPause } from '../paying/typing-pause';
import { BillPayment, type PaymentTerms } from './bill-payment';
import { CreditChoiceComponent } from './credit-choice-component';
import { NewCardComponent } from './new-card-component';

const ERROR_MS = 10_000;

/** The form that pays a bill, with a summary. */
@Component({
  selector: 'app-pay-bill',
  imports: [
    AlertComponent,
    ButtonComponent,
    CardComponent,
    CreditChoiceComponent,
    ErrorMessageComponent,
    FormDirective,
    NewCardComponent,
    PaymentSummaryComponent,
    RadioButtonComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './pay-bill-component.html',
  styleUrl: '../paying/_paying.scss',
  styles: '.instructions { white-space: pre-line; }',
})
export class PayBillComponent {
  private readonly payments = inject(InvoicePaymentsService);
  private readonly panel = inject(RightSidePanelService);
  private readonly viewer = inject(Viewer);
  private readonly navCtrl = inject(CustomNavController);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);
  private readonly life = inject(DestroyRef);

  readonly terms = input.required<PaymentTerms>();
  /** True from the press until a failure. If the bill turns paid meanwhile, this form has paid it. */
  readonly isPaying = signal(false);

  protected readonly payment = new BillPayment(this.terms);
  /** Only the owner and admins can add credit, and so pay by ACH debit. */
  protected readonly otherWays = computed(() =>
    this.payment.otherWays().filter(({ value }) => value !== 'achDebit' || this.viewer.isAdmin()),
  );
  protected readonly pause = new TypingPause();
  protected readonly howToPay = controlOf(this.payment.howToPay, Validators.required);
  protected readonly otherOptions = controlOf(this.payment.otherWay, Validators.required);
  protected readonly submission = new Submission(new FormGroup({}));

  /** The preview of the very request that would be sent. */
  protected readonly preview = query(() =>
    this.payment.notice() || this.pause.isTyping() || this.terms().bill.full_paid
      ? null
      : this.payments.getPaymentPreview(this.payment.body()),
  );
  protected readonly isDirect = computed(() => this.payment.howToPay() === 'alreadyPaid');
  protected readonly canPay = computed(() =>
    this.isDirect() ? !this.payment.wantsAch() : !!this.preview.data(),
  );

  protected readonly pay = async () => {
    const { payment } = this;
    this.submission.check();
    const direct = this.isDirect() ? payment.directBody() : undefined;
    if (direct === null || [...payment.amounts().values()].includes(null)) return;

    this.isPaying.set(true);
    try {
      await (direct
        ? this.payments.recordDirectPayment(direct)
        : this.payments.payInvoiceCardOnFile(payment.body()));
    } catch (error) {
      this.isPaying.set(false);
      return this.util.showError(errorMessage(error), ERROR_MS);
    }
    this.util.showSuccess('Invoice Paid');
    if (this.life.destroyed) return;
    if (this.inPanel()) this.panel.closeRightSidePanel();
    else await this.navCtrl.navigateRoot('bills');
  };

  protected copyName(name: string): void {
    void this.util.copyToClipBoard(name, { copied: 'Copied', copiedFor: 3000 });
  }

  protected goToLoadCredit(): void {
    void this.panel.navigateTo('payment-methods/load-credit');
  }
}
