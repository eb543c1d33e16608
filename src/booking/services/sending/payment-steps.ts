import { inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AuthModalService } from '~/auth/shared/auth-modal-service';
import { isEmailTaken } from '~/auth/shared/failure-text';
import { endPartnerFlow, forgetPartnerOffer, keptPartnerOffer } from '~/auth/shared/partner-offer';
import { Steps } from '~/core/data/steps';
import { isFinalRefusal } from '~/core/http/api-error';
import { PageParams } from '~/core/navigation/page-params';
import { AuthState } from '~/core/session/auth-state';
import { GiftCodeService } from '~/core/session/gift-code-service';
import { Viewer } from '~/core/session/viewer';
import type { CardToken } from '~/payments/shared/card-field/card-token';
import { CardService } from '~/payments/shared/card-service';
import { isBeforeFirstBooking } from '~/payments/shared/charge-timing';
import { type AppliedCode, CodesService } from '~/payments/shared/codes-service';
import { GiftRedemption } from '~/payments/shared/gift-redemption';
import { PlanSubscriptionService } from '~/payments/shared/plan-subscription-service';
import { type BookingDraft, takesCodes } from '../../shared/sending/booking-draft';
import type { PaymentExtras } from '../booking-payloads';
import { VESK_PLUS_KEY } from '../prices/booking-terms';
import type { ChargeType } from '../prices/price-rules';

/** What a checkout has asked the person for. Missing parts stay as they are. */
export interface Payment {
  contact?: { first_name: string; last_name: string; email: string; phone: string };
  chargeType?: ChargeType;
  card?: CardToken;
  /** A gift code is redeemed, and a referral code is sent with the booking. */
  giftCode?: string;
  referralCode?: string;
  /** Called once the gift has become credit. */
  onRedeemed?: () => void;
}

export const paymentBy = ({ code, isReferral }: AppliedCode): Payment =>
  isReferral ? { referralCode: code } : { giftCode: code };

const SAVED_CARD = 'savedCard';

/** The writes that come before a booking. Each is made once, and again only if the person has changed what it saves. */
export class PaymentSteps {
  private readonly params = inject(PageParams);
  private readonly client = inject(ClientService);
  private readonly plans = inject(PlanSubscriptionService);
  private readonly cards = inject(CardService);
  private readonly gifts = new GiftRedemption();
  private readonly giftCodes = inject(GiftCodeService);
  private readonly codes = inject(CodesService);
  private readonly auth = inject(AuthState);
  private readonly authModal = inject(AuthModalService);
  private readonly viewer = inject(Viewer);

  private readonly steps = new Steps();

  /** The chosen time of payment, if the settings refuse it before the first booking. The booking then sends it. */
  billing: PaymentExtras['billing'];

  /** The code that the person came with, for pages that show no sum. A code that is no longer valid is left out. */
  async waitingCode(draft: BookingDraft): Promise<Payment> {
    const code = this.mayUseCodes(draft) && this.giftCodes.cameWith();
    if (!code) return {};
    return this.codes.find(code, this.viewer.accountId()).then(paymentBy, (error: unknown) => {
      if (!isFinalRefusal(error)) throw error;
      return {};
    });
  }

  /** `onVeskPlus` is called once VESK+ is bought. */
  async run(draft: BookingDraft, payment: Payment, onVeskPlus: () => void): Promise<void> {
    const { contact, chargeType, card, giftCode } = payment;
    if (contact) await this.steps.runFor('contact', contact, () => this.saveContact(contact));
    if (chargeType) await this.steps.runFor('charge', chargeType, () => this.saveChargeType(chargeType));
    if (card) await this.saveCard(card, draft);
    // VESK+ comes after the card, which pays for it, and before the gift, which is meant for the job.
    if (draft.addsVeskPlus) {
      await this.steps.run('subscription', () =>
        this.plans.changeSubscription({ plan_type_key: VESK_PLUS_KEY }),
      );
      onVeskPlus();
    }
    if (!this.mayUseCodes(draft)) return;
    if (giftCode) {
      await this.steps.runFor('gift', giftCode, () => this.gifts.redeem(giftCode));
      payment.onRedeemed?.();
    }
    await this.redeemPartnerCode();
    // Ends the partner's flow. If contact details were asked for, the next page does.
    if (!contact) endPartnerFlow();
  }

  cardWasDeclined(): void {
    this.params.set({ [SAVED_CARD]: undefined });
  }

  /** Every press makes a new token, even for the same card, so the card's digits tell whether it is saved. */
  private async saveCard(token: CardToken, { addressId, addsVeskPlus }: BookingDraft): Promise<void> {
    const { brand, last4 } = token;
    if (this.params.get(SAVED_CARD) === brand + last4) return;
    await this.cards.saveCardFor(addressId, token, addsVeskPlus);
    this.params.set({ [SAVED_CARD]: brand + last4 });
  }

  private mayUseCodes(draft: BookingDraft): boolean {
    return takesCodes(draft) && !this.viewer.isMember();
  }

  private async saveContact({ email, ...person }: NonNullable<Payment['contact']>): Promise<void> {
    try {
      await this.client.saveClientSettings({ profile: { email, ...person } });
    } catch (error) {
      if (!isEmailTaken(error) || !this.auth.isGuest()) throw error;
      // Signs in a visitor who is already a customer. The booking then begins again in that account.
      await this.authModal.signInAs(email, () => '/book-job');
      if (this.auth.isGuest()) throw error;
      // Leaves out the e-mail address: the person has just signed up with another.
      await this.client.saveClientSettings({ profile: person });
    }
    this.auth.setGuest(false);
  }

  private async saveChargeType(type: ChargeType): Promise<void> {
    this.billing = undefined;
    const { billing } = await this.client.getClientSettings();
    if (type === (billing?.charge.type ?? 'before_cleaning')) return;
    const change = { charge: { type } };
    await this.client.saveClientSettings({ billing: change }).catch((error: unknown) => {
      if (!isBeforeFirstBooking(error)) throw error;
      this.billing = change;
    });
  }

  private async redeemPartnerCode(): Promise<void> {
    const code = keptPartnerOffer()?.code;
    if (!code) return;
    // Ignores a refusal, because no field lets the person remove this code.
    await this.gifts.redeem(code).catch((error: unknown) => {
      if (!isFinalRefusal(error)) throw error;
    });
    forgetPartnerOffer();
  }
}
