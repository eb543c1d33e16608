/**
 * The page that follows when Google or Apple has just opened an account. The application may start anew on the way
 * there, so `Handover` passes the new customer's id to the page under this name.
 */
export const NEW_CUSTOMER_PAGE = 'add-first-property/normal';
