import type { PaymentMethod } from '~/models/payment-method';

/** The card that pays for a property, unless another one is chosen: that of its group, or else the primary card. */
export const cardFor = (cards: readonly PaymentMethod[], addressId = 0): PaymentMethod | undefined =>
  cards.findLast((card) => card.account_teams?.some(({ address_ids }) => address_ids.includes(addressId))) ??
  cards.find((card) => card.is_primary);
