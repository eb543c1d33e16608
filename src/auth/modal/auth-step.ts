/** What the auth modal can begin with, and where it can lead from there. */
export type AuthStep =
  /** A visitor says what they look after, and looks around with a guest account. */
  | 'guest-type'
  | 'sign-in'
  | 'sign-up'
  /** The same for a guest who wants to book. */
  | 'sign-up-to-book'
  /** The same for a guest who wants to keep what they have entered. */
  | 'convert'
  /** What the account is for that Google or Apple has just opened for a visitor. */
  | 'new-customer'
  | 'reset-password'
  | 'forgot-username';

/** What the modal closes with for somebody who was no customer before: as a guest, or with a new account, by Google or Apple too. */
export type AuthOutcome = 'guest' | 'signed-up' | 'new-customer';
