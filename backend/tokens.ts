import { createHash, randomBytes } from 'node:crypto';
import { nowInMs } from './clock.ts';
import type { User } from './records/account.ts';
import { kind, platform, type Store, type Stored } from './store.ts';

/**
 * "access" is for a signed-in user, and "client" for the application before anybody has signed in. "login", "password"
 * and "quote" are links in mails, which work once.
 */
export type TokenUse = 'access' | 'client' | 'login' | 'password' | 'quote';

interface Token {
  hash: string;
  use: TokenUse;
  account_id: number;
  user_id: number | null;
  expires_at: number;
}

const day = 24 * 60 * 60 * 1000;
const lifetimes: Record<TokenUse, number> = {
  access: 90 * day,
  client: day,
  login: day,
  password: day,
  quote: day,
};

// Only hashes are stored, so nobody can sign in with the content of the data file.
const tokens = kind<Token>('token', (token) => token.hash);
const hash = (token: string) => createHash('sha256').update(token).digest('hex');

export function issueToken(store: Store, use: TokenUse, user?: Stored<User>): string {
  const token = randomBytes(32).toString('hex');
  const account_id = user?.account_id ?? platform;
  store.create(tokens, account_id, {
    hash: hash(token),
    use,
    account_id,
    user_id: user?.id ?? null,
    expires_at: nowInMs() + lifetimes[use],
  });
  return token;
}

function findValid(store: Store, token: string, ...uses: TokenUse[]): Stored<Token> | undefined {
  const found = store.find(tokens, hash(token));
  return found && uses.includes(found.use) && found.expires_at > nowInMs() ? found : undefined;
}

/** The valid token of a request. Tokens of links don't count. A sign-in lasts as long as it is used. */
export function findToken(store: Store, token: string): Stored<Token> | undefined {
  const found = findValid(store, token, 'access', 'client');
  const expires_at = nowInMs() + lifetimes.access;
  // Extends a sign-in at most once a day.
  if (found?.use === 'access' && found.expires_at < expires_at - day)
    store.update(tokens, found.account_id, found.id, { expires_at });
  return found;
}

/** Takes the token of a link, which then no longer works. */
export function takeToken(store: Store, use: TokenUse, token: string): Stored<Token> | undefined {
  const found = findValid(store, token, use);
  return found && store.remove(tokens, found.account_id, found.id) ? found : undefined;
}

/** Ends all sessions of a user, except the given one. */
export function revokeTokens(store: Store, user: Stored<User>, except?: string): void {
  const kept = except && hash(except);
  for (const token of store.list(tokens, user.account_id)) {
    if (token.user_id === user.id && token.hash !== kept) store.remove(tokens, user.account_id, token.id);
  }
}

export function forgetExpiredTokens(store: Store): void {
  for (const token of store.everywhere(tokens)) {
    if (token.expires_at <= nowInMs()) store.remove(tokens, token.owner, token.id);
  }
}
