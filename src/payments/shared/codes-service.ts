import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import type { QuerySource } from '~/core/data/query-client';
import { environment } from '~/core/environment/environment';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';
import type { GiftCode, PartnerOffer } from '~/models/gift-code';

/** A valid code and its gift. A friend's code is sent with the booking, all others are redeemed. */
export interface AppliedCode {
  code: string;
  gift: GiftCode;
  isReferral?: boolean;
}

/** The cents that a friend's code gives. */
const FRIENDS_GIFT = 1000;

/** Checks codes that people type or come with. `GiftCodeService` redeems them. */
@Injectable({ providedIn: 'root' })
export class CodesService {
  private readonly http = inject(HttpClientService);
  private readonly client = inject(ClientService);

  /** Also works for visitors. Fails with a message for the person if the code isn't valid. */
  validateGiftCode(code: string, customerId: number | null = null): Promise<GiftCode> {
    const body = { gift_code: code, customer_id: customerId };
    return this.http.ask('api/v1/customer/billing/gift/validate', body);
  }

  validateReferralCode(code: string): Promise<{ valid: boolean }> {
    return this.http.ask('api/v1/customer/referral-code/check', { referral_code: code });
  }

  /** Checks a friend's code or a gift code. Fails with a message for the person if the code isn't valid. */
  async find(code: string, customerId: number | null): Promise<AppliedCode> {
    const { valid } = await this.validateReferralCode(code);
    if (valid) return { code, gift: { code, amount: FRIENDS_GIFT }, isReferral: true };
    return { code, gift: await this.validateGiftCode(code, customerId) };
  }

  partnerOffer(code: string): QuerySource<PartnerOffer> {
    return {
      key: ['codes', 'partner', code],
      fetch: () => this.http.get(api`api/v1/customer/signup/gift-codes/${code}`),
    };
  }

  /** Gives the signed-in account the partner's discount. */
  async acceptPartnerOffer(code: string): Promise<void> {
    await this.http.post(api`api/v1/customer/signup/gift-codes/${code}`, {});
  }

  /** An invitation with the account's own referral code. */
  async shareContent(): Promise<{ message: string; url: string }> {
    const { name, referral_code } = (await this.client.getMe()).customer_account;
    const url = environment.customer_portal + api`booking-signup/signUp/${referral_code}`;
    // Not translated: the receiver's language is not known.
    const message = `${name.split(' ')[0]} has given you a FREE $10 credit for a VESK home cleaning. To claim your gift, sign up using this link: ${url}`;
    return { message, url };
  }
}
