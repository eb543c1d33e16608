import type { PaymentMethod } from '~/models/payment-method';

/** The card that pays for a property unless another is chosen: its group's card, or else the primary one. */
export const cardFor = (cards: readonly PaymentMethod[], addressId = 0): PaymentMethod | undefined =>
  cards.findLast((card) => card.account_teams?.some(({ address_ids }) => address_ids.includes(addressId))) ??
  cards.find((card) => card.is_primary);
