/** A private home, short-term rentals, an office, a realtor, or an employer who gives credit to employees. */
export type AccountType = 'regular' | 'rental' | 'company' | 'realtor' | 'employer';
