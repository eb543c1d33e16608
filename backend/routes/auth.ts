/*
 * Signs people in, signs them up and helps them back in when they have lost a password or an
 * address. The token route takes four kinds of proof, namely an outside identity, a mailed link,
 * an application or a password, and answers each with a token. Accounts that somebody else
 * prepared are taken over by claimAccount or personOfLink instead of being made twice. Two sign-up
 * routes at the end of the app's routes show and accept a partner's offer.
 */
import { z } from 'zod';
import type { PartnerOffer } from '../../src/models/gift-code.ts';
import type { TokenResponse } from '../../src/models/token-response.ts';
import { followTerms } from '../booking/prices.ts';
import { body, fail, optionalText, text, type App, type Call, nameText } from '../http.ts';
import { hashPassword, isPassword } from '../passwords.ts';
import { mailWayIn, refuseInvited } from '../people.ts';
import { letterPicture } from '../pictures.ts';
import {
  accounts,
  accountTypes,
  checkFree,
  claimAccount,
  createAccount,
  email,
  fullName,
  isGuest,
  newPassword,
  proSignIns,
  users,
  type User,
} from '../records/account.ts';
import { addresses } from '../records/address.ts';
import { notify } from '../records/notification.ts';
import { findPartner } from '../records/partner.ts';
import { bearer, Session, signedIn } from '../session.ts';
import { kind, platform, type Change, type Store, type Stored } from '../store.ts';
import { findToken, issueToken, revokeTokens, takeToken, type TokenUse } from '../tokens.ts';

const credentials = z.object({
  grant_type: z.enum(['password', 'client_credentials']),
  client_id: optionalText,
  client_secret: optionalText,
  username: optionalText,
  password: optionalText,
  auth_token: optionalText,
  link_type: z.literal('quote').optional(),
  provider_name: optionalText,
  provider_token: optionalText,
  first_name: nameText.nullish(),
  last_name: nameText.nullish(),
});

/** A person's identity at another service, with which they sign in here. */
const identities = kind<{ provider: string; subject: string; account_id: number; user_id: number }>(
  'identity',
  ({ provider, subject }) => `${provider}:${subject}`,
);

export default function (app: App): void {
  app.post('/api/v1/token', async (c) => {
    const { store } = c.var;
    const input = await body(c, credentials);
    const client = c.var.clients?.[input.grant_type];
    if (client && (input.client_id !== client.client_id || input.client_secret !== client.client_secret))
      fail(403, 'This application is not known here.');
    const token = (access_token: string, more: Pick<TokenResponse, 'customer_id' | 'is_new_user'> = {}) =>
      c.json({ access_token, token_type: 'Bearer', ...more } satisfies TokenResponse);

    // The order decides. An outside identity goes before a mailed link, and both go before the
    // grant type, which the schema asks for in every case.
    if (input.provider_token) {
      const { user, isNew } = socialUser(c, input);
      return token(issueToken(store, 'access', user), { customer_id: user.account_id, is_new_user: isNew });
    }
    if (input.auth_token) {
      // Anybody can have a sign-in mail sent. Its link must not open a made-up quote, so each kind of link has its own
      // tokens.
      const user = personOfLink(store, input.link_type ?? 'login', input.auth_token);
      if (!user) fail(404, 'This login link is expired or invalid.');
      return token(issueToken(store, 'access', user));
    }
    // This token stands for the application and carries no user. It lets an app call the sign-up
    // route, where there is no user yet.
    if (input.grant_type === 'client_credentials') return token(issueToken(store, 'client'));
    return token(
      issueToken(store, 'access', await passwordUser(store, input.username ?? '', input.password ?? '')),
    );
  });

  app.post('/api/v1/customers', async (c) => {
    const { store } = c.var;
    if (!findToken(store, bearer(c) ?? '')) fail(403, 'This needs a token of the application.');
    const { customer } = await body(
      c,
      z.object({
        customer: z.object({
          email,
          password: newPassword,
          first_name: nameText,
          last_name: nameText.nullish(),
          account_type: optionalText,
          account_name: nameText.nullish(),
        }),
      }),
    );
    if (customer.account_type === 'pro') fail(422, 'Service providers sign up in the VESK for Pros app.');
    refuseInvited(c.var, customer.email);
    // Hashed ahead of the transaction, whose callback can't wait for it.
    const password = await hashPassword(customer.password);
    return store.transaction(() => {
      // The hash comes after the spread and so replaces the plain password. A missing last name is
      // stored as empty text.
      const person = { ...customer, last_name: customer.last_name ?? '', password };
      // An account type that is not in the list becomes regular instead of being refused, and an
      // empty account name becomes null.
      const account = {
        account_type: accountTypes.find((type) => type === customer.account_type) ?? 'regular',
        account_name: customer.account_name || null,
      };
      const claimed = claimAccount(store, person, account);
      // A claimed account may already hold this address, so checkFree is asked only when nothing
      // was claimed.
      if (!claimed) checkFree(store, customer.email);
      const { account_id, ...user } = claimed ?? createAccount(store, person, account);
      return c.json({
        id: account_id,
        email: user.email,
        first_name: user.first_name,
        last_name: user.last_name,
      });
    });
  });

  app.post('/api/v1/customers/recover-password', async (c) => {
    const { store } = c.var;
    const input = await body(c, z.object({ email }));
    // Users are looked up by their address in lower case, however it was typed.
    const user = store.find(users, input.email.toLowerCase());
    if (!user) fail(404, 'No account found with this email address.');
    mailWayIn(c.var, user);
    return c.json({});
  });

  app.post('/api/v1/customers/change-password', async (c) => {
    const { store } = c.var;
    const input = await body(
      c,
      z.object({
        password: newPassword,
        confirm_password: text,
        current_password: optionalText,
        reset_password_token: optionalText,
      }),
    );
    // Compared before the link's token is taken, so that a typing error does not touch the token.
    if (input.password !== input.confirm_password) fail(422, 'The passwords you entered do not match.');
    const password = await hashPassword(input.password);

    if (input.reset_password_token) {
      // The new password is handed over so that it is stored in the same update that marks the
      // user as claimed.
      const user = personOfLink(store, 'password', input.reset_password_token, { password });
      if (!user) fail(404, 'This link is expired, please try again.');
      // Nobody is signed in on this path, so there is no present token to hand over. The path
      // below passes the session's own.
      revokeTokens(store, user);
      notify(c.var, user.account_id, {
        address_id: null,
        title: `${fullName(user)} has a new password.`,
        template_key: 'email-warning-v1',
        page_data: { name: 'no_page', data: {} },
      });
      return c.json({ email: user.email });
    }
    const { user, account, token } = signedIn(c);
    if (!(await isPassword(input.current_password ?? '', user.password)))
      fail(422, 'The current password is wrong.');
    store.update(users, account.id, user.id, { password });
    revokeTokens(store, user, token);
    return c.json({ email: user.email });
  });

  app.post('/api/v1/customer/recover-email', async (c) => {
    const { store } = c.var;
    const { phone, address } = await body(
      c,
      z.object({ phone: text, address: z.object({ address1: text, zipcode: text }) }),
    );
    // Keeps the last ten digits, so that a country code and punctuation make no difference: "+1
    // (555) 010-0199" and "555 010 0199" both give 5550100199.
    const digits = (number: string | null) => number?.replace(/\D/g, '').slice(-10);
    const plain = (line: string) => line.trim().toLowerCase();
    // Collects the accounts with a property at this address. Line and zip code must both match;
    // case and outer spaces in the line are ignored.
    const homes = store
      .everywhere(addresses)
      .filter(
        (home) => home.zip === address.zipcode.trim() && plain(home.address1) === plain(address.address1),
      )
      .map((home) => home.owner);
    // A user matches if their account is among those homes and their own phone has the same
    // digits. Users without a phone are passed over, and the first match is the answer.
    const user = store
      .everywhere(users)
      .find((user) => homes.includes(user.account_id) && user.phone && digits(user.phone) === digits(phone));
    return c.json({ email: user?.email ?? fail(404, 'No account found with the provided information.') });
  });

  app.get('/api/v1/customer/signup/gift-codes/:code', (c) => {
    const partner = findPartner(c.req.param('code')) ?? fail(404, 'This code does not exist.');
    // The picture is made from the partner's name and serves for both sizes.
    const logo = letterPicture(partner.name);
    return c.json({
      settings: {
        giver: { name: partner.name, image_url: logo, small_image_url: logo },
        discount: partner.discount,
      },
      referral_code: partner.code,
    } satisfies PartnerOffer);
  });

  // Accepts a partner's offer if it is better than the present one.
  app.post('/api/v1/customer/signup/gift-codes/:code', (c) => {
    const { store, account } = signedIn(c);
    const partner = findPartner(c.req.param('code')) ?? fail(404, 'This code does not exist.');
    const former = findPartner(account.partner ?? '');
    return store.transaction(() => {
      // Only a higher discount replaces the present partner: 15 over 10 does, 10 over 10 does not.
      // If no present partner is found, its discount counts as 0.
      if (partner.discount > (former?.discount ?? 0)) {
        const changed = store.update(accounts, platform, account.id, { partner: partner.code });
        // Called only after a change was stored, with the account before and after it.
        if (changed) followTerms(store, account, changed);
      }
      return c.json({});
    });
  });
}

/** The user who got this link by mail. An account that a pro or an employer has made for them becomes their own. */
function personOfLink(
  store: Store,
  use: TokenUse,
  token: string,
  change: Change<User> = {},
): Stored<User> | undefined {
  const link = takeToken(store, use, token);
  // A token without a user can't open an account, so the caller gets undefined and answers with
  // its own 404.
  if (!link?.user_id) return undefined;
  // The flags come after the spread, so no change handed in can keep them set.
  return store.update(users, link.account_id, link.user_id, {
    ...change,
    is_unclaimed: false,
    is_invited: false,
  });
}

async function passwordUser(store: Store, username: string, password: string): Promise<Stored<User>> {
  const address = username.trim().toLowerCase();
  const user = store.find(users, address);
  // Service providers are looked up only when no customer has this address, so a customer goes
  // first if both exist.
  const pro = user ? undefined : store.find(proSignIns, address);
  if (!(await isPassword(password, user?.password ?? pro?.password))) fail(422, 'Invalid email or password.');
  // Reached without a user only if a provider's password was right. Somebody with a wrong password
  // gets the general answer above and does not learn what kind of account it is.
  return user ?? fail(422, 'This account is for service providers.', { has_homekeeper_account: true });
}

/**
 * The user with this outside identity, or a new one. The signature isn't checked, because that takes the provider's
 * keys. So an identity never opens an account that was made with a password.
 */
function socialUser(c: Call, input: z.output<typeof credentials>): { user: Stored<User>; isNew: boolean } {
  const { store } = c.var;
  const claims = readClaims(input.provider_token ?? '');
  const identity = { provider: input.provider_name ?? '', subject: claims.sub };
  // The key has to be put together in the same way as in the kind above, provider first.
  const known = store.find(identities, `${identity.provider}:${identity.subject}`);
  const user = known && store.get(users, known.account_id, known.user_id);
  if (user) return { user, isNew: false };
  refuseInvited(c.var, claims.email);

  return store.transaction(() => {
    // A name typed in the request goes first, then the one from the identity. Failing both, the
    // first name is the part of the address before the @, so sam@host gives sam.
    const profile = {
      email: claims.email,
      first_name: input.first_name || claims.given_name || claims.email.replace(/@.*/, ''),
      last_name: input.last_name || claims.family_name || '',
    };
    const taken = store.find(users, profile.email.toLowerCase());
    // An unclaimed user with this address is let through, because claimAccount can hand that
    // account over just below.
    if (taken && !taken.is_unclaimed)
      fail(409, 'An account with this email already exists. Please sign in with your password.');
    // A guest who signs in this way for the first time keeps the content of the guest account.
    const guest = guestOf(c);
    const claimed = claimAccount(store, { ...profile, password: null });
    // The order matters: an account prepared for this person is preferred, then the caller's guest
    // account, and only then is a new one made. In all three cases the password is null.
    const created =
      claimed ??
      (guest && store.update(users, guest.account_id, guest.id, { ...profile, password: null })) ??
      createAccount(store, { ...profile, password: null });
    // Stored in the same transaction as the user, so that the next sign-in finds the person by
    // identity and returns early.
    store.create(identities, created.account_id, {
      ...identity,
      account_id: created.account_id,
      user_id: created.id,
    });
    // Only new customers are asked for their first property: a client's pro has already entered it.
    return { user: created, isNew: !claimed };
  });
}

const identityClaims = z.object({
  sub: z.string().min(1),
  email,
  given_name: optionalText,
  family_name: optionalText,
});

/**
 * Reads the second of the token's parts between dots as base64url and then as JSON. A missing
 * part, broken JSON and absent claims all end in the same 422, because the parsing throws in each
 * case.
 */
function readClaims(token: string): z.output<typeof identityClaims> {
  try {
    return identityClaims.parse(JSON.parse(Buffer.from(token.split('.')[1] ?? '', 'base64url').toString()));
  } catch {
    return fail(422, 'This identity could not be read.');
  }
}

/**
 * Finds the guest behind a sign-in, if there is one. A caller without a token, or with one that is
 * not for access, is simply no guest; testing this first keeps Session from being built for a
 * token without a user.
 */
function guestOf(c: Call): Stored<User> | undefined {
  const token = bearer(c);
  if (findToken(c.var.store, token ?? '')?.use !== 'access') return undefined;
  const { user } = new Session(c.var.store, token ?? '');
  return isGuest(user) ? user : undefined;
}
