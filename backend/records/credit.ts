import { kind } from '../store.ts';

/** Money that the account has with the platform, in cents. */
export interface Credit {
  amount: number;
  amount_left: number;
  credit_type: string | null;
  label: string;
  /** The employer that gave it. */
  transferred_from: { account_name: string } | null;
  /** The code it came from. */
  code?: string;
}

export const credits = kind<Credit>('credit');

/** A gift card. Whoever redeems it first has its money. */
export interface GiftCard {
  code: string;
  amount: number;
  giver_name: string;
  gift_instructions: string;
  redeemed: boolean;
}

export const giftCards = kind<GiftCard>('gift-card', (card) => card.code.toUpperCase());
