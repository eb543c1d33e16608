export interface GiftCode {
  code: string;
  /** In cents. */
  amount: number;
  giver_name?: string;
  gift_instructions?: string;
}
