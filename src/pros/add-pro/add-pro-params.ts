export interface AddProParams {
  /** The current property without it. */
  addressId?: number;
  /** The properties are chosen on the page. */
  noAddressSelected?: boolean;
  /** Of the priority list; cleaning without it. */
  categoryId?: number;
  /** For an employee who wants to pay a pro with their credit. */
  cameFromGetStartedPage?: boolean;
  /** The pro gets the job of `bookingId`, and is added at its property for its kind of work. */
  cameFromAssignPro?: boolean;
  bookingId?: number;
}
