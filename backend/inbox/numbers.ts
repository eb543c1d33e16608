import { fail, type BackEnd } from '../http.ts';
import { noCard } from '../money/charging.ts';
import { pay } from '../money/paying.ts';
import { isGuest, ownerOf } from '../records/account.ts';
import { smartNumbers, type SmartNumber } from '../records/chat-room.ts';
import { paymentMethods } from '../records/payment-method.ts';
import type { Stored } from '../store.ts';

/** In cents, for the first year. Nothing renews a number. */
const price = 3000;

/**
 * An account has at most one number of each kind. It needs a payment method even if credit pays, because the price
 * recurs.
 */
export function buyNumber(
  backEnd: BackEnd,
  account: number,
  number_type: SmartNumber['number_type'],
): Stored<SmartNumber> {
  const { store } = backEnd;
  return store.transaction(() => {
    if (isGuest(ownerOf(store, account))) {
      fail(403, 'Please complete your account signup to create a smart number.');
    }
    if (store.list(smartNumbers, account).some((number) => number.number_type === number_type)) {
      fail(422, 'This account already has such a number.');
    }
    if (!store.list(paymentMethods, account).some(({ status }) => status === 'succeeded')) noCard();
    pay(backEnd, account, { purpose: 'number', amount: price });
    const phone_number = `+${14_155_550_100 + store.everywhere(smartNumbers).length}`;
    return store.create(smartNumbers, account, { number_type, phone_number });
  });
}
