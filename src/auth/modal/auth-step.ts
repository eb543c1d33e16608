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
  | 'reset-password'
  | 'forgot-username';

/** What the modal closes with where another page may follow: a type was chosen, or Google or Apple opened an account. */
export type AuthOutcome = 'guest' | 'new-customer';
