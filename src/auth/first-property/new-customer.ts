/**
 * The first page after Google or Apple has opened an account. `Handover` keeps the new customer's id under this name,
 * since the application may restart on the way.
 */
export const NEW_CUSTOMER_PAGE = 'add-first-property/normal';
