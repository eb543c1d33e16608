/** The steps of the auth modal, which can begin with any of them. */
export type AuthStep =
  /** Visitors say what they look after, and look around with a guest account. */
  | 'guest-type'
  | 'sign-in'
  | 'sign-up'
  /** Like 'sign-up', for a guest who wants to book. */
  | 'sign-up-to-book'
  /** Like 'sign-up', for a guest who wants to keep what they have entered. */
  | 'convert'
  /** Asks what a new account is for, after a visitor has opened it through Google or Apple. */
  | 'new-customer'
  | 'reset-password'
  | 'forgot-username';

/**
 * The modal's result if somebody has become a guest or has a new account. After "new-customer", people add their first
 * property.
 */
export type AuthOutcome = 'guest' | 'signed-up' | 'new-customer';
