import { kind, type Store, type Stored } from '../store.ts';
import { groups } from './group.ts';

/** A saved card or bank account. Of its number only the last four digits are known. */
export interface PaymentMethod {
  type: 'card' | 'us_bank_account';
  status: 'succeeded' | 'action_required' | 'inactivated';
  action_required: 'collect_bank_info' | 'requires_confirmation' | 'collect_microdeposit_info' | null;
  is_primary: boolean;
  last4: string | null;
  /** The group manager whose own card it is: nobody else has it, and it pays only what they choose it for. */
  user_id?: number;
  /** The groups whose properties it pays for. */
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

/** A group manager's own card. It pays this bill and no other, and goes when the bill is paid. */
export const billCards = kind<PaymentMethod & { invoice_id: number }>('bill-card');

/** The account's own. */
export const cardsOf = (store: Store, account: number): Stored<PaymentMethod>[] =>
  store.list(paymentMethods, account).filter(({ type, user_id }) => type === 'card' && !user_id);

/** The card that pays for a property: that of its group, else the primary one. */
export function cardFor(store: Store, account: number, property?: number): Stored<PaymentMethod> | undefined {
  const cards = cardsOf(store, account);
  const holdsProperty = (group: number) =>
    store.get(groups, account, group)?.address_ids.some((id) => id === property);
  return (
    cards.findLast((card) => card.group_ids.some(holdsProperty)) ?? cards.find((card) => card.is_primary)
  );
}
