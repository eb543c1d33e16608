import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup } from '@angular/forms';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { together } from '~/core/data/together';
import { environment } from '~/core/environment/environment';
import { VCurrencyPipe } from '~/core/format/v-currency-pipe';
import { FormDirective } from '~/core/forms/form-directive';
import { Submission } from '~/core/forms/submission';
import { errorMessage } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import type { SelectItem } from '~/models/select-item';
import { PageComponent } from '~/shell/page/page-component';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { RadioButtonComponent } from '~/ui-kit/elements/radio-button/radio-button-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { AccountBillingService } from '../shared/account-billing-service';
import { CAPTCHA_UNSOLVED, CaptchaComponent } from '../shared/captcha-component';
import { CardFieldComponent } from '../shared/card-field/card-field-component';
import { CardService } from '../shared/card-service';
import { PaymentMethodsProvider } from '../shared/payment-methods-provider';
import { PlanSubscriptionService } from '../shared/plan-subscription-service';
import { SingleCharge } from '../shared/single-charge';
import { accountStanding, type Standing } from '../subscription/account-standing';
import { PaymentProblemComponent } from '../subscription/payment-problem-component';
import { filterSubscriptions, type PlanTerms } from '../subscription/plan-rules';
import { type Period, PlanCostComponent } from './plan-cost-component';
import { PlanOfferComponent } from './plan-offer-component';
import { buildHowToPayItems, CURRENT_CARD, NEW_CARD } from './ways-to-pay';

type Offer = 'flex' | 'standard' | 'autopilot';

/** The plans to choose from. Only the concierge changes all others. */
const OFFER_OF_PLAN: Partial<Record<string, Offer>> = {
  flex: 'flex',
  standard_yearly: 'standard',
  standard_monthly: 'standard',
};

/**
 * Changes the account's plan. A failed renewal is paid first. Parameters: `isBookingJob` or `cameFromSubscription`
 * returns to the opener after the change.
 */
@Component({
  selector: 'app-change-subscription-page',
  imports: [
    ButtonComponent,
    CaptchaComponent,
    CardComponent,
    CardFieldComponent,
    ErrorMessageComponent,
    FormDirective,
    LoadErrorComponent,
    PageComponent,
    PaymentProblemComponent,
    PlanCostComponent,
    PlanOfferComponent,
    RadioButtonComponent,
    TranslatePipe,
    VCurrencyPipe,
  ],
  templateUrl: './change-subscription-page.html',
  styleUrl: '../shared/money-page.scss',
})
export class ChangeSubscriptionPage {
  private readonly params = inject(PageParams);
  private readonly panel = inject(RightSidePanelService);
  private readonly client = inject(ClientService);
  private readonly plans = inject(PlanSubscriptionService);
  private readonly billing = inject(AccountBillingService);
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly cards = inject(CardService);
  private readonly queries = inject(QueryClient);
  protected readonly util = inject(UtilService);
  private readonly charge = new SingleCharge(() => ({ name: 'subscription' }));
  private readonly steps = new Steps();

  private readonly cardField = viewChild(CardFieldComponent);
  private readonly captcha = viewChild(CaptchaComponent);

  private readonly account = accountStanding();
  /** Keeps the page as it was: paying a debt must not remove the button before the plan is changed. */
  private readonly standingAtPress = signal<Standing | null>(null);
  protected readonly standing = computed(() => this.standingAtPress() ?? this.account.standing());
  protected readonly hasProblem = computed(() => this.standing().owes || this.standing().isSuspended);

  protected readonly properties = query(() => this.client.properties);
  private readonly types = query(() => this.plans.subscriptionTypes);
  private readonly subscriptions = query(() => this.plans.subscriptions);
  private readonly methods = query(() => (this.hasProblem() ? this.provider.methods : null));
  /** Reads the balance anew: changing the plan pays all debts, even for today's jobs. */
  private readonly balance = query(() => ({ ...this.billing.balance, age: 0 }));
  protected readonly owed = computed(() => Math.max(0, -(this.balance.data()?.balance ?? 0)));
  protected readonly reads = together(
    this.account.reads,
    this.properties,
    this.types,
    this.subscriptions,
    this.methods,
    this.balance,
  );

  /** The plan chosen for the next cycle, or else the present plan. */
  protected readonly held = computed(() => {
    const { current, next } = filterSubscriptions(this.subscriptions.data() ?? []);
    return (next ?? current)?.plan;
  });
  protected readonly heldOffer = computed(() => OFFER_OF_PLAN[this.held()?.key ?? '']);
  protected readonly isCustom = computed(() => !this.heldOffer());
  protected readonly howToPayItems = computed(() => buildHowToPayItems(this.methods.data() ?? []));

  protected readonly form = new FormGroup({
    yearlyMonthly: new FormControl<Period>('yearly', { nonNullable: true }),
    howToPay: new FormControl<string | number | null>(null),
  });
  protected readonly period = toSignal(this.form.controls.yearlyMonthly.valueChanges, {
    initialValue: 'yearly',
  });
  private readonly howToPay = toSignal(this.form.controls.howToPay.valueChanges);
  protected readonly hasNewCard = computed(() => this.hasProblem() && this.howToPay() === NEW_CARD);
  protected readonly submission = new Submission(this.form, () => ({
    yearlyMonthly:
      this.heldOffer() === 'standard' && this.held()?.renewal_frequency === 'monthly'
        ? ('monthly' as const)
        : null,
    howToPay: this.howToPayItems()[0]?.value === CURRENT_CARD ? CURRENT_CARD : NEW_CARD,
  }));

  protected readonly offer = computed(() => this.params.get<Offer>('offer') ?? this.heldOffer());
  protected readonly flex = computed(() => this.planType('flex'));
  protected readonly standard = computed(() => this.planType(`standard_${this.period()}`));
  /** The plan to save. Undefined for Autopilot, which this page only explains. */
  protected readonly selection = computed(() => {
    if (this.isCustom()) return this.held();
    return { flex: this.flex(), standard: this.standard(), autopilot: undefined }[this.offer() ?? 'flex'];
  });
  protected readonly canSave = computed(() => {
    if (!this.selection()) return this.isCustom() && this.standing().owes;
    return this.hasProblem() || this.selection()?.key !== this.held()?.key;
  });

  protected readonly webSite = environment.web_site;
  protected readonly talkToExpert = () => this.util.openUrl(`${this.webSite}/demo`);
  protected readonly periods: SelectItem<Period>[] = [
    { value: 'yearly', viewValue: 'Pay Yearly (22% discount)' },
    { value: 'monthly', viewValue: 'Pay Monthly' },
  ];
  protected readonly features: Record<Offer, string[]> = {
    flex: [
      'Amazing operations software.',
      'Schedule cleaning/maintenance anywhere.',
      'No property fees. For completed jobs, pay 3% of the job cost (min $3, max $49).',
      'Pay for Automation Credits as you use them.',
    ],
    standard: [
      'All software features.',
      'Unlimited automations.',
      'Pay for Automation Credits as you use them.',
    ],
    autopilot: [
      'Unlimited Automation Credits',
      'Unlimited Find new pros',
      'Virtual Assistant (for cleaning and maintenance)',
    ],
  };

  protected selectSubscription(offer: Offer): void {
    this.params.set({ offer });
  }

  protected readonly save = async () => {
    this.submission.error.set('');
    if (this.hasNewCard() && !this.captcha()?.isSolved()) {
      return this.submission.error.set(CAPTCHA_UNSOLVED);
    }
    const plan_type_key = this.selection()?.key;
    try {
      await this.checkBalance();
      this.standingAtPress.set(this.standing());
      // Keeps all choices as they are when a new card is saved.
      this.form.markAllAsDirty();
      if (this.hasNewCard()) await this.saveNewCard();
      else if (this.hasProblem()) await this.payWithSavedCard();
      await this.plans.changeSubscription({ plan_type_key });
    } catch (error) {
      return this.util.showError(errorMessage(error), 10_000);
    }
    this.util.showSuccess('Subscription updated successfully.');
    if (this.params.get('isBookingJob') || this.params.get('cameFromSubscription'))
      await this.panel.leavePage(this.params);
    else await this.panel.replacePage(this.params, 'subscription');
  };

  /** Fails if more is owed than the page says: a job may have come due meanwhile. */
  private async checkBalance(): Promise<void> {
    const named = this.owed();
    const { balance } = await this.queries.fetch(this.billing.balance, 0);
    if (-balance > named) throw new Error('The price has changed. Please check it, then confirm again.');
  }

  /** Saves the new card as the primary one, from which the back end takes what is owed. */
  private async saveNewCard(): Promise<void> {
    const token = await this.cardField()?.createToken();
    if (!token) return;
    // The step is named after the card, so that another card can be entered if the charge is declined.
    await this.steps.run(`card:${token.brand}:${token.last4}`, () =>
      this.cards.saveCard({ token, primary_payment_method: true }),
    );
  }

  /** Pays a debt with the chosen card, and makes it the primary card. */
  private async payWithSavedCard(): Promise<void> {
    const card = this.howToPayItems().find(({ value }) => value === this.howToPay())?.cardId;
    if (!card) return;
    if (this.standing().owes) await this.steps.run('balance', () => this.payBalance(card));
    if (this.howToPay() === CURRENT_CARD) return;
    await this.provider.makeCardPrimary(card);
    this.form.controls.howToPay.setValue(CURRENT_CARD);
  }

  private async payBalance(payment_method_id: number): Promise<void> {
    const { balance } = await this.queries.fetch(this.billing.balance, 0);
    if (balance >= 0) return;
    await this.charge.send(-balance, () => this.cards.chargeCard({ amount: -balance, payment_method_id }));
  }

  private planType(key: string): PlanTerms | undefined {
    return this.types.data()?.find((type) => type.key === key);
  }
}
