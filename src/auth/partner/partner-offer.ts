import type { PartnerOffer } from '~/account/codes-service';

/** In local storage, where the booking pages find the partner's name, logos, discount and code. */
export const PARTNER_OFFER_KEYS = [
  'customFlowName',
  'customFlowImage',
  'customFlowSmallImage',
  'customFlowDiscount',
  'customFlowReferralCode',
];

export function keepPartnerOffer({ settings: { giver, discount }, referral_code }: PartnerOffer): void {
  const values = [giver.name, giver.image_url, giver.small_image_url, discount, referral_code];
  PARTNER_OFFER_KEYS.forEach((key, index) => localStorage.setItem(key, String(values[index])));
}
