/**
 * Where somebody goes on for whom Google or Apple has just opened an account. The application may start anew on the
 * way, so `Handover` tells the page under this name.
 */
export const NEW_CUSTOMER_PAGE = 'add-first-property/normal';
