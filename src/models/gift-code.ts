export interface GiftCode {
  code: string;
  /** In cents. */
  amount: number;
  giver_name?: string;
  gift_instructions?: string;
}

/** What a partner gives to people who sign up with its code. */
export interface PartnerOffer {
  settings: {
    giver: { name: string; image_url?: string | null; small_image_url?: string | null };
    /** In percent. */
    discount: number;
  };
  referral_code?: string | null;
}
