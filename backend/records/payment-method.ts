import { kind, type Store, type Stored } from '../store.ts';
import { groups } from './group.ts';

/** A saved card or bank account. Only the last four digits of its number are known. */
export interface PaymentMethod {
  type: 'card' | 'us_bank_account';
  status: 'succeeded' | 'action_required' | 'inactivated';
  action_required: 'collect_bank_info' | 'requires_confirmation' | 'collect_microdeposit_info' | null;
  is_primary: boolean;
  last4: string | null;
  /** The group manager who owns this card. Nobody else can use it, and it only pays what they choose. */
  user_id?: number;
  /** The groups for whose properties the method pays. */
  group_ids: number[];
  card?: { brand: string; declines_charges: boolean };
  bank?: {
    client_secret: string;
    bank_name: string | null;
    account_type: string | null;
    needs_microdeposits: boolean;
    wrong_tries: number;
  };
}

export const paymentMethods = kind<PaymentMethod>('payment-method');

/** A group manager's own card for a single bill. It is deleted once the bill is paid. */
export const billCards = kind<PaymentMethod & { invoice_id: number }>('bill-card');

/** The account's cards, without those of group managers. */
export const cardsOf = (store: Store, account: number): Stored<PaymentMethod>[] =>
  store.list(paymentMethods, account).filter(({ type, user_id }) => type === 'card' && !user_id);

/** The card that pays for a property: that of its group, or else the primary card. */
export function cardFor(store: Store, account: number, property?: number): Stored<PaymentMethod> | undefined {
  const cards = cardsOf(store, account);
  const holdsProperty = (group: number) =>
    store.get(groups, account, group)?.address_ids.some((id) => id === property);
  return (
    cards.findLast((card) => card.group_ids.some(holdsProperty)) ?? cards.find((card) => card.is_primary)
  );
}
