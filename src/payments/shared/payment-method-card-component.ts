import { Component, computed, inject, input } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { Loading } from '~/core/loading/loading';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { translate } from '~/core/translation/translation-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import type { PaymentMethod } from '~/models/payment-method';
import { isRecurring } from '~/models/plan';
import { planText } from '~/schedule/shared/back-end-texts';
import { ConfirmService } from '~/shell/confirm/confirm-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { CardComponent } from '~/ui-kit/elements/card/card-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { CardButtonComponent } from '~/ui-kit/layout/card-button/card-button-component';
import { ChargeBadgeComponent } from '../charge-badge-component';
import { isCard, isUsable, paymentMethodIcon, paymentMethodName, statusLook } from './payment-methods';
import { PaymentMethodsProvider } from './payment-methods-provider';

/** Shows a card or bank account with all its actions. Every change also updates the page's query. */
@Component({
  selector: 'vesk-payment-method-card',
  imports: [
    CardButtonComponent,
    CardComponent,
    ChargeBadgeComponent,
    ImageComponent,
    TextComponent,
    TranslatePipe,
  ],
  templateUrl: './payment-method-card-component.html',
  styleUrl: './payment-method-card-component.scss',
  host: { role: 'group', '[attr.aria-label]': 'name()' },
})
export class PaymentMethodCardComponent {
  protected readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);
  private readonly provider = inject(PaymentMethodsProvider);
  private readonly panel = inject(RightSidePanelService);
  private readonly questions = inject(ConfirmService);
  private readonly util = inject(UtilService);

  readonly paymentMethod = input.required<PaymentMethod>();
  /** The card's group. If set, deleting only takes the card out of the group. */
  readonly teamId = input<number | null>();

  protected readonly name = computed(() => paymentMethodName(this.paymentMethod()));
  protected readonly icon = computed(() => paymentMethodIcon(this.paymentMethod()));
  protected readonly look = computed(() => statusLook(this.paymentMethod()));
  protected readonly bankDisplayName = computed(() => {
    const { bank_name, account_type } = this.paymentMethod().metadata;
    return bank_name && account_type ? `${bank_name} | ${account_type.toUpperCase()}` : bank_name;
  });

  protected readonly buttons = computed(() => {
    const method = this.paymentMethod();
    const isAdmin = this.viewer.isAdmin();
    if (!isAdmin && !method.is_own) return [];
    const step = method.action_required;
    return [
      {
        isShown: step === 'collect_bank_info',
        text: 'Add Missing Bank Info',
        icon: 'arrow-redo-outline',
        run: () => this.finish('payment-methods/payment-method-form', { action: 'addMissingBankInfo' }),
      },
      {
        isShown: step === 'collect_microdeposit_info',
        text: 'Validate Bank Account',
        icon: 'arrow-redo-outline',
        run: () => this.finish('payment-methods/validate-bank-account'),
      },
      {
        isShown: step === 'requires_confirmation',
        text: 'Confirm Payment Method',
        icon: 'arrow-redo-outline',
        run: () => this.confirmPaymentMethod(),
      },
      {
        isShown: isAdmin && isUsable(method),
        text: 'Load Credit',
        icon: 'cash-outline',
        run: () => this.panel.navigateTo('payment-methods/load-credit', { paymentMethodId: method.id }),
      },
      {
        isShown: isAdmin && isCard(method) && !!method.metadata.last4 && !method.is_primary,
        text: 'Make Primary',
        icon: 'checkmark-circle-outline',
        run: () => this.makeCardPrimary(),
      },
      {
        isShown: true,
        text: this.teamId() ? 'Remove from Group' : 'Delete',
        icon: 'close-circle-outline',
        run: () => {
          const teamId = this.teamId();
          return teamId ? this.removeFromGroup(teamId) : this.confirmDeletePaymentMethod();
        },
      },
    ].filter(({ isShown }) => isShown);
  });

  /** Opens the page for the next step of a bank account. */
  private finish(path: string, values = {}): Promise<void> {
    const paymentMethodId = this.paymentMethod().id;
    return this.panel.navigateTo(path, { ...values, paymentMethodId, backPage: 'payment-methods' });
  }

  @Loading()
  private async confirmPaymentMethod(): Promise<void> {
    await this.report(
      this.provider.confirmPaymentMethod(this.paymentMethod().id),
      'Bank account confirmed successfully.',
      'Error confirming bank account. {message}',
    );
  }

  private async makeCardPrimary(): Promise<void> {
    const { id, metadata } = this.paymentMethod();
    await this.questions.confirm({
      title: 'Make this Card Primary?',
      body: translate('Make card **** **** **** {last4} primary?', { last4: metadata.last4 ?? '' }),
      backText: 'Go Back',
      confirmText: 'Confirm',
      confirmAction: () =>
        this.report(
          this.provider.makeCardPrimary(id),
          'Card Made Primary',
          'Failed to Make Card Primary {message}',
        ),
    });
  }

  private async confirmDeletePaymentMethod(): Promise<void> {
    const { id, metadata } = this.paymentMethod();
    const question = metadata.last4
      ? translate('Remove payment method **** **** **** {last4}?', { last4: metadata.last4 })
      : translate('Are you sure you want to remove this payment method?');
    await this.questions.confirm({
      title: 'Remove payment method?',
      body: this.heirNotice().then((heir) => `${question} ${heir}`.trim()),
      backText: 'Go Back',
      confirmText: 'Remove',
      isDestructive: true,
      confirmAction: () =>
        this.report(
          this.provider.removePaymentMethod(id),
          'Payment Method Removed',
          'Failed to Remove Payment Method {message}',
        ),
    });
  }

  private async removeFromGroup(teamId: number): Promise<void> {
    await this.questions.confirm({
      title: 'Remove from Group?',
      body: 'The primary card pays for this group then.',
      backText: 'Go Back',
      confirmText: 'Remove',
      isDestructive: true,
      confirmAction: () =>
        this.report(
          this.provider.removePaymentMethodFromTeam(teamId),
          'Removed from the group',
          'Failed to Remove Payment Method {message}',
        ),
    });
  }

  /**
   * If this card pays for anything, names the card that takes over: the primary card, or else the oldest. Without
   * another card, names the plans whose jobs will be owed.
   */
  private async heirNotice(): Promise<string> {
    const { id, is_primary, account_teams } = this.paymentMethod();
    if (!is_primary && !account_teams?.length) return '';
    const methods = await this.provider.getPaymentMethods(true);
    const [heir] = methods
      .filter((method) => isCard(method) && isUsable(method) && !method.is_own && method.id !== id)
      .sort((a, b) => Number(b.is_primary) - Number(a.is_primary) || a.id - b.id);
    if (!heir) return this.planNotice();
    const { last4 } = heir.metadata;
    return last4 ? translate('The card ending in {last4} pays then.', { last4 }) : '';
  }

  private async planNotice(): Promise<string> {
    const properties = await this.client.getMoreDetailAddresses(true);
    const plans = properties.flatMap(({ plans = [], address_name, address1 }) =>
      plans
        .filter((plan) => isRecurring(plan) && !plan.is_private)
        .map((plan) => `${planText(plan)} (${address_name || address1})`),
    );
    return plans.length
      ? translate('Your plan goes on, and you will owe its jobs: {plans}.', { plans: plans.join(', ') })
      : '';
  }

  private async report(change: Promise<unknown>, success: string, failure: string): Promise<void> {
    try {
      await change;
      this.util.showSuccess(success);
    } catch (error) {
      this.util.showError(failureWith(failure, error));
    }
  }
}
