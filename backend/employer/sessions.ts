import { fail, type Call } from '../http.ts';
import { signedInAsAdmin, type Session } from '../session.ts';

/** Lets in owners and admins of employer accounts. For anybody else, the call fails. */
export function signedInAsEmployer(c: Call): Session {
  const session = signedInAsAdmin(c);
  if (session.account.account_type !== 'employer') fail(403, 'This is for employer accounts only.');
  return session;
}

/** Like `signedInAsEmployer`, but for linking an HR system, which only the owner may do. */
export function signedInAsEmployerOwner(c: Call): Session {
  const session = signedInAsEmployer(c);
  session.only('owner');
  return session;
}
