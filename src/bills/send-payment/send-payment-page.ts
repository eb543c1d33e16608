import { Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { Router } from '@angular/router';
import { DateTime } from 'luxon';
import { BookJobService } from '~/booking/shared/book-job-service';
import { getJobTimeItems } from '~/booking/shared/time-options';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { isoDay } from '~/core/format/days';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { controlOf } from '~/core/forms/control-of';
import { FormDirective } from '~/core/forms/form-directive';
import { keepEntered } from '~/core/forms/keep-entered';
import { Submission } from '~/core/forms/submission';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { centsOf } from '~/core/util/cents-of';
import { UtilService } from '~/core/util/util-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { isCard, isOnFile } from '~/payments/shared/payment-methods';
import { PaymentMethodsProvider } from '~/payments/shared/payment-methods-provider';
import { SingleCharge } from '~/payments/shared/single-charge';
import { propertyItems } from '~/properties/shared/property-names';
import { pageProperty } from '~/pros/shared/page-property';
import type { SendPaymentPayload } from '~/pros/shared/pro-records';
import { ProsService } from '~/pros/shared/pros-service';
import { PageComponent } from '~/shell/page/page-component';
import { leaveWhen } from '~/shell/panel/leave-when';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { DatepickerComponent } from '~/ui-kit/elements/datepicker/datepicker-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { InputComponent } from '~/ui-kit/elements/input/input-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { SelectComponent } from '~/ui-kit/elements/select/select-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { PlaceholderCardsComponent } from '~/ui-kit/layout/placeholder-cards/placeholder-cards-component';
import { InvoicePaymentsService } from '../invoice-payments-service';
import { aboveZero } from '../paying/above-zero';
import { pagePro } from '../paying/page-pro';
import { PaymentSummaryComponent } from '../paying/payment-summary-component';
import { TypingPause } from '../paying/typing-pause';
import { InvoicesService } from '../shared/invoices-service';
import { tellFailure } from '../tell-failure';
import {
  buildHowToPayItems,
  cardAdvice,
  cardToCharge,
  fundingOf,
  getUsableCredit,
  type HowToPay,
  parseServiceItemsByCategory,
} from './send-payment-rules';

/**
 * Pays a private pro for a job without a bill. Parameters: `proId`, `addressId`. The person's input stays in the
 * parameters, so it is still there after adding a card.
 */
@Component({
  selector: 'app-send-payment-page',
  imports: [
    ButtonComponent,
    CardComponent,
    DatepickerComponent,
    ErrorMessageComponent,
    FormDirective,
    InputComponent,
    LoadErrorComponent,
    PageComponent,
    PaymentSummaryComponent,
    PlaceholderCardsComponent,
    RadioButtonComponent,
    SelectComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './send-payment-page.html',
  styleUrl: '../paying/_paying.scss',
  // Scrolls a refusal into sight together with the button below it.
  styles: 'vesk-error-message { scroll-margin-bottom: 72px; }',
})
export class SendPaymentPage {
  private readonly pros = inject(ProsService);
  private readonly bookJob = inject(BookJobService);
  private readonly billing = inject(AccountBillingService);
  private readonly paymentMethods = inject(PaymentMethodsProvider);
  private readonly payments = inject(InvoicePaymentsService);
  private readonly bills = inject(InvoicesService);
  private readonly panel = inject(RightSidePanelService);
  private readonly router = inject(Router);
  private readonly util = inject(UtilService);
  private readonly inPanel = inject(IN_PANEL);
  protected readonly params = inject(PageParams);
  protected readonly viewer = inject(Viewer);

  private readonly payee = pagePro();
  private readonly place = pageProperty();
  private readonly addressId = computed(() => this.place.property()?.id);
  private readonly balance = query(() => (this.viewer.isAdmin() ? this.billing.balance : null));
  private readonly categories = query(() => this.pros.serviceCategories);
  private readonly offered = () => {
    const addressId = this.addressId();
    return addressId && this.payee.id ? this.bookJob.teamServices(addressId, [this.payee.id]) : null;
  };
  /** The form keeps the former services while those of another property are read. */
  private readonly services = query(this.offered, { keepPrevious: true });
  private readonly servicesHere = query(this.offered);
  private readonly methods = query(() => this.paymentMethods.methods);
  protected readonly reads = together(
    this.payee.pros,
    this.place.properties,
    this.balance,
    this.categories,
    this.services,
    this.methods,
  );
  protected readonly isLoaded = computed(
    () => !!this.payee.pro() && !!this.services.data() && !this.reads.pending() && !this.reads.error(),
  );

  protected readonly credit = computed(() => {
    const balance = this.balance.data();
    return balance ? getUsableCredit(balance) : 0;
  });
  protected readonly needsCard = computed(
    () => this.viewer.isAdmin() && !this.credit() && !this.methods.data()?.some(isOnFile),
  );

  protected readonly propertyItems = computed(() => propertyItems(this.place.properties.data() ?? []));
  protected readonly jobTimeItems = getJobTimeItems();
  protected readonly serviceCategoryItems = computed(() =>
    (this.categories.data() ?? []).map(({ key, name }) => ({ value: key, viewValue: name })),
  );
  private readonly category = computed(
    () => this.params.get<string>('serviceCategory') ?? this.services.data()?.at(0)?.serviceType?.key,
  );
  protected readonly serviceItems = computed(() =>
    parseServiceItemsByCategory(this.services.data() ?? [], this.category()),
  );
  private readonly service = computed(() => {
    const items = this.serviceItems();
    return (items.find(({ value }) => value === this.params.get('service')) ?? items.at(0))?.value;
  });
  private readonly cards = computed(() => this.methods.data()?.filter(isCard) ?? []);
  protected readonly howToPayItems = computed(() => buildHowToPayItems(this.cards()));
  private readonly howToPay = computed<HowToPay>(
    () =>
      this.howToPayItems().find(({ value }) => value === this.params.get('howToPay'))?.value ?? 'currentCard',
  );
  private readonly time = computed(
    () => this.params.get<string>('time') ?? this.jobTimeItems[0]?.value ?? '',
  );
  private readonly date = computed(
    () => this.params.get<string>('date') ?? isoDay(0, this.place.property()?.timezone),
  );
  protected readonly amount = signal(0);

  protected readonly form = new FormGroup({
    price: new FormControl('', aboveZero),
    addressId: controlOf(this.addressId),
    date: controlOf(this.date, Validators.required),
    time: controlOf(this.time),
    serviceCategory: controlOf(this.category, Validators.required),
    service: controlOf(this.service, Validators.required),
    howToPay: controlOf(this.howToPay),
  });
  protected readonly submission = new Submission(this.form);
  protected readonly cardAdvice = computed(() => cardAdvice(this.submission.error()));

  private readonly payload = computed<SendPaymentPayload>(() => ({
    homekeeper_id: this.payee.id,
    amount: this.amount(),
    address_id: this.addressId() ?? 0,
    job: { date: this.date(), start_time: this.time(), service_type_key: this.service() ?? '' },
    ...fundingOf(this.amount(), this.credit(), cardToCharge(this.howToPay(), this.cards(), this.addressId())),
  }));
  private readonly pause = new TypingPause();
  protected readonly preview = query(() =>
    this.isLoaded() && this.servicesHere.data() && this.amount() && this.service() && !this.pause.isTyping()
      ? this.pros.getSendPaymentPreview(this.payee.id, this.payload())
      : null,
  );

  private readonly charge = new SingleCharge(() => {
    const { homekeeper_id: proId, address_id: addressId } = this.payload();
    const teamId = this.payee.pro()?.main_team_id ?? 0;
    return {
      name: `pro ${proId} at ${addressId}`,
      // Looks for the payment's own bill, since a job may have several payments.
      read: () => this.bills.getInvoices({ teamId, status: 'paid' }).fetch(),
    };
  });

  protected readonly sendPayment = this.submission.action(async () => {
    const payload = this.payload();
    const { homekeeper_id: proId, address_id: addressId } = payload;
    await this.charge.send(payload.amount, () => this.pros.sendPayment(payload, proId));
    // Forgets the input, so that nobody who comes back sends the payment again.
    this.params.set({ entered: undefined });
    this.payments.showPayment();
    this.util.showSuccess('Payment Sent');
    await this.panel.returnTo(this.params, `my-pro/${proId}`, { addressId });
  });

  protected readonly goToAddCard = () => {
    this.submission.error.set('');
    return this.panel.navigateTo('get-started-card-on-file/card', {
      cameFromSendPayment: true,
      proId: this.payee.id,
      addressId: this.addressId(),
      backPage: this.inPanel() ? this.panel.top()?.path : this.router.url,
    });
  };

  constructor() {
    leaveWhen(() => this.place.property() === null, 'my-pros');
    tellFailure(this.preview);
    // Reads the credit, and so the preview, anew: the credit may have been spent elsewhere.
    effect(() => {
      if (this.preview.error()) untracked(() => void this.balance.refetch());
    });
    const { price } = this.form.controls;
    keepEntered(price);
    this.amount.set(centsOf(price.value) ?? 0);
    price.valueChanges.pipe(takeUntilDestroyed()).subscribe((typed) => {
      const amount = centsOf(typed) ?? 0;
      if (amount !== this.amount()) this.pause.typed();
      this.amount.set(amount);
    });
  }

  protected chooseDate(day: Date): void {
    this.params.set({ date: DateTime.fromJSDate(day).toISODate() });
  }
}
