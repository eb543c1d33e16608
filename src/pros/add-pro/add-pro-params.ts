export interface AddProParams {
  /** Without it: the current property. */
  addressId?: number;
  /** The person chooses the properties on the page. */
  noAddressSelected?: boolean;
  /** The category of the priority list, by default cleaning. */
  categoryId?: number;
  /** Set for an employee who wants to pay a pro with their credit. */
  cameFromGetStartedPage?: boolean;
  /** The pro gets the job of `bookingId`, and joins the lists of its property and kind of work. */
  cameFromAssignPro?: boolean;
  bookingId?: number;
}
