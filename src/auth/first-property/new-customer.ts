/**
 * The page that follows when Google or Apple has just opened an account. The application may start anew on the way, so
 * `Handover` keeps the new customer's id under this name.
 */
export const NEW_CUSTOMER_PAGE = 'add-first-property/normal';
