/** A private home, short-term rentals, an office, a realtor, or an employer who gives credit to employees. */
export type AccountType = 'regular' | 'rental' | 'company' | 'realtor' | 'employer';

/** Realtors are offered the prices and frequencies of rentals. */
export const hasRentalTerms = (type: AccountType | null): boolean => type === 'rental' || type === 'realtor';
