import { translate } from '~/core/translation/translation-service';
import type { PaymentMethod } from '~/models/payment-method';
import type { SelectItem } from '~/models/select-item';
import { isCard, paymentMethodName } from '../shared/payment-methods';

export interface WayToPay extends SelectItem<string | number> {
  /** Missing for a card that is still to be entered. */
  cardId?: number;
}

export const NEW_CARD = 'newCard';
export const CURRENT_CARD = 'currentCard';

/** The cards whose last digits are known, the primary card first, and a new card. */
export function buildHowToPayItems(methods: readonly PaymentMethod[]): WayToPay[] {
  const cards = methods.filter((method) => isCard(method) && method.metadata.last4);
  const primary = cards.filter((card) => card.is_primary).slice(0, 1);
  const others = cards.filter((card) => !card.is_primary);
  return [
    ...primary.map(({ id, metadata: { last4 } }) => ({
      value: CURRENT_CARD,
      cardId: id,
      viewValue: translate('Primary credit card on file (ends in {last4})', { last4 }),
    })),
    ...others.map((card) => ({ value: card.id, cardId: card.id, viewValue: paymentMethodName(card) })),
    { value: NEW_CARD, viewValue: 'Add New Card' },
  ];
}
