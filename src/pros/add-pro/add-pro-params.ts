export interface AddProParams {
  /** By default, the current property. */
  addressId?: number;
  /** Whether the person chooses the properties on the page. */
  noAddressSelected?: boolean;
  /** The category of the priority list, by default cleaning. */
  categoryId?: number;
  /** Whether the person came to pay a pro with their credit. */
  cameFromGetStartedPage?: boolean;
  /** If set, the pro gets the job of `bookingId`, and joins the lists of its property and kind of work. */
  cameFromAssignPro?: boolean;
  bookingId?: number;
}
