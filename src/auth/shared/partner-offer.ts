import { keepLocally } from '~/core/storage/keep-locally';
import { translate } from '~/core/translation/translation-service';
import type { PartnerOffer } from '~/models/gift-code';

/** Where the booking pages find the partner's name, logos, discount and code in local storage. */
export const PARTNER_OFFER_KEYS = [
  'customFlowName',
  'customFlowImage',
  'customFlowSmallImage',
  'customFlowDiscount',
  'customFlowReferralCode',
];

export function keepPartnerOffer({ settings: { giver, discount }, referral_code }: PartnerOffer): void {
  const values = [giver.name, giver.image_url, giver.small_image_url, discount, referral_code];
  // If this partner lacks a value, the value that another partner has left is removed.
  PARTNER_OFFER_KEYS.forEach((key, index) => keepLocally(key, values[index]));
}

export interface KeptPartnerOffer {
  name: string;
  smallImage: string | null;
  /** In percent. */
  discount: number;
  /** The code, until it is redeemed. */
  code: string | null;
}

/** The offer that waits for its booking, if there is one. */
export function keptPartnerOffer(): KeptPartnerOffer | null {
  const [name, , smallImage = null, discount, code = null] = PARTNER_OFFER_KEYS.map((key) =>
    localStorage.getItem(key),
  );
  return name && discount ? { name, smallImage, discount: Number.parseInt(discount) || 0, code } : null;
}

/**
 * Forgets an offer whose credit is used: the account itself has the discount by then. The partner's name stays until
 * `endPartnerFlow`.
 */
export function forgetPartnerOffer(): void {
  for (const key of PARTNER_OFFER_KEYS.slice(1)) localStorage.removeItem(key);
}

export function describePartnerOffer({ settings: { giver, discount } }: PartnerOffer): string {
  return translate('{name} offers a {discount}% discount on all cleanings.', { name: giver.name, discount });
}

/** Whether the person came by a partner's offer, until `endPartnerFlow`. */
export function isInPartnerFlow(): boolean {
  return localStorage.getItem('customFlowName') !== null;
}

export function endPartnerFlow(): void {
  localStorage.removeItem('customFlowName');
}
