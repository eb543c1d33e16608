import { fail, type Call } from '../http.ts';
import { signedInAsAdmin, type Session } from '../session.ts';

/** The owner or an admin of an employer's account; for anybody else the request ends here. */
export function signedInAsEmployer(c: Call): Session {
  const session = signedInAsAdmin(c);
  if (session.account.account_type !== 'employer') fail(403, 'This is for employer accounts only.');
  return session;
}

/** The same for linking an HR system, which is the owner's alone. */
export function signedInAsEmployerOwner(c: Call): Session {
  const session = signedInAsEmployer(c);
  session.only('owner');
  return session;
}
