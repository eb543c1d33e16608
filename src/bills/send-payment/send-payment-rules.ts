import { serviceTitle } from '~/core/format/service-title-pipe';
import { translate } from '~/core/translation/translation-service';
import type { ServiceOption } from '~/booking/shared/service-option';
import type { BillingBalance } from '~/models/billing-balance';
import type { PaymentMethod } from '~/models/payment-method';
import type { SelectItem } from '~/models/select-item';
import { cardFor } from '~/payments/shared/card-for';
import type { SendPaymentPayload } from '~/pros/shared/pro-records';

/** The account's default payment method, or the id of a card. */
export type HowToPay = 'currentCard' | number;

/** Only credit that another account has given can be sent to a pro. */
export const getUsableCredit = ({ balance_details }: BillingBalance): number =>
  balance_details
    .filter(({ transferred_from, amount_left }) => transferred_from && amount_left > 0)
    .reduce((sum, { amount_left }) => sum + amount_left, 0);

/** The services of a category as items, only the first of each title. */
export function parseServiceItemsByCategory(
  services: readonly ServiceOption[],
  category?: string,
): SelectItem<string>[] {
  return services
    .filter(({ serviceType }) => serviceType?.key === category)
    .filter(({ title }, position, all) => all.findIndex((other) => other.title === title) === position)
    .map(({ key, title }) => ({ value: key, viewValue: serviceTitle(title), isName: true }));
}

/** The ways to pay. Empty if there is only one. */
export function buildHowToPayItems(cards: readonly PaymentMethod[]): SelectItem<HowToPay>[] {
  const last4 = cards.findLast((card) => card.is_primary)?.metadata.last4;
  const items: SelectItem<HowToPay>[] = cards.flatMap(({ id, is_primary, metadata: { last4 } }) =>
    is_primary || !last4 ? [] : { value: id, viewValue: translate('Use card ending in {last4}', { last4 }) },
  );
  if (last4) {
    const viewValue = translate('Use my primary credit card on file (ends in {last4})', { last4 });
    items.unshift({ value: 'currentCard', viewValue });
  }
  return items.length > 1 ? items : [];
}

/**
 * Returns `choice`, but the primary card's id in place of `currentCard` if that would charge the card of the property's
 * group.
 */
export function cardToCharge(
  choice: HowToPay,
  cards: readonly PaymentMethod[],
  addressId?: number,
): HowToPay {
  const primary = cards.findLast((card) => card.is_primary);
  return choice === 'currentCard' && primary && cardFor(cards, addressId) !== primary ? primary.id : choice;
}

/** The credit first, and a card for the rest. */
export function fundingOf(
  amount: number,
  credit: number,
  howToPay: HowToPay,
): Pick<SendPaymentPayload, 'credits_to_use' | 'payment_method'> {
  return {
    ...(credit > 0 && { credits_to_use: [{ from_type: 'any', amount_to_use: Math.min(credit, amount) }] }),
    ...(credit < amount && {
      payment_method:
        howToPay === 'currentCard'
          ? { type: 'default_payment_method' }
          : { type: 'payment_method', id: howToPay },
    }),
  };
}

/** Advice for a failure that another card would solve, or else null. */
export function cardAdvice(message: string): string | null {
  if (/Customer Token not found|Credit Card is required to send a payment!/.test(message)) {
    return 'Please add a credit/debit card to send this amount. Any credit in your account will be used before any charges.';
  }
  return /Your card was declined/.test(message)
    ? 'Your card was declined. Please add a new credit/debit card. Any credit in your account will be used before any charges.'
    : null;
}
