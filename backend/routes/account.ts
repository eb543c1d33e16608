/*
 * Serves what signed-in customers see and change about themselves: identity, settings, login,
 * backup times and metadata entries. Input passes a zod schema first. Fields of the person are
 * then written through changePerson and those of the account through changeAccount, which applies
 * the limits for group managers and the rule on when to pay. The show functions turn the resulting
 * records into the answers. Routes with an id in the path take their session from ownAccount, so
 * that the id can only be that of the caller's account.
 */
import { isDeepStrictEqual } from 'node:util';
import { z } from 'zod';
import type { ClientSettings } from '../../src/models/client-settings.ts';
import type { Customer } from '../../src/models/customer.ts';
import type { MeRecord } from '../../src/models/me-record.ts';
import type { MetadataEntry } from '../../src/models/metadata-entry.ts';
import type { RescheduleSettings } from '../../src/models/reschedule-settings.ts';
import { body, fail, given, optionalText, text, type App, type Call, nameText } from '../http.ts';
import { followTerms } from '../booking/prices.ts';
import { debtsOf } from '../money/ledger.ts';
import { hashPassword, isPassword } from '../passwords.ts';
import { changePerson, refuseInvited } from '../people.ts';
import { clock, listOf, query } from '../query.ts';
import {
  accounts,
  accountTypes,
  email,
  fullName,
  isGuest,
  newPassword,
  ownerOf,
  users,
  type Account,
  type BackupTime,
  type User,
} from '../records/account.ts';
import { metadata } from '../records/metadata.ts';
import { signedIn, type Session } from '../session.ts';
import { merge, platform, type Change, type Stored } from '../store.ts';
import { revokeTokens } from '../tokens.ts';
import { emailSuffix, webhookAddress } from '../workflows/inbound.ts';

/**
 * A page may send one group alone: the handler reads a missing group as undefined and merges it
 * into the stored one. The address for bills can arrive in profile or in invoices, and billEmail
 * picks between the two.
 */
const settings = z.object({
  profile: given(
    z.object({
      first_name: given(nameText),
      last_name: given(nameText),
      email: given(email),
      phone: optionalText,
      account_name: nameText.nullish(),
      alt_email: optionalText,
      account_type: given(z.enum(accountTypes)),
    }),
  ),
  billing: given(
    z.object({
      charge: given(z.object({ type: z.enum(['before_cleaning', 'after_cleaning']) })),
      hide_billing_history: given(z.enum(['true', 'false'])),
    }),
  ),
  invoices: given(z.object({ alt_email: optionalText })),
  white_label: given(z.object({ background: optionalText, logo: optionalText })),
  feature_flag: given(z.object({ advanced_mode: given(z.boolean()) })),
  homekeeper_preferences: given(z.object({ gender: given(z.enum(['any', 'male', 'female'])) })),
  reschedule: given(
    z.object({
      max_time_cutoff: given(z.number().int().min(1).max(72)),
      max_percent_cutoff: given(z.number().int().min(1).max(100)),
    }),
  ),
});

/**
 * A missing time becomes null, so the later check has to deal only with null or a clock time.
 */
const time = clock.nullish().transform((value) => value ?? null);
const backupTime = z.object({ week_day: z.number().int().min(0).max(6), start_time: time, end_time: time });
/**
 * Seven entries with days from 0 to 6, and no day twice by checkBackupTimes: together these rules
 * mean that each day of the week occurs exactly once.
 */
const backupTimes = z.object({
  state: z.enum(['active', 'inactive']),
  plan: text,
  cleaning: given(
    z.enum([
      'any_homekeeper_customized_times',
      'any_homekeeper_same_cleaning',
      'preferred_homekeeper_customized_times',
    ]),
  ),
  times: z.array(backupTime).length(7),
});

/** Entries that keep their name when they are read. All others get the prefix "external.". */
const ownNames = ['theme_mode', 'app_theme_variant'];

/** Entries that each user has for themselves. The account keeps all others. */
const userFields = ['language', 'theme_mode', 'app_theme_variant'] as const;
/**
 * Narrows the name to the listed fields, so that user[name] can be read as a field of the user in
 * the metadata route.
 */
const isUserField = (name: string): name is (typeof userFields)[number] =>
  userFields.some((field) => field === name);

export default function (app: App): void {
  app.get('/api/v1/customer/me', (c) => {
    const { account, user, store } = signedIn(c);
    // Name and e-mail of customer_account come from the owner, while current_user is whoever
    // signed in. For a group manager the two differ.
    const owner = ownerOf(store, account.id);
    return c.json({
      id: account.id,
      customer_account: {
        id: account.id,
        account_type: account.account_type,
        account_name: account.account_name,
        name: fullName(owner),
        email: owner.email,
        referral_code: account.referral_code,
        advanced_mode: account.feature_flag.advanced_mode,
        advanced_onboarding: account.feature_flag.advanced_mode,
        first_booking: account.first_booking,
        created_at: account.created_at,
        white_label_data: account.white_label,
        workflow_webhook_url: webhookAddress(c.var.address, account.id),
        workflow_inbound_email_suffix: emailSuffix(account.id),
      },
      current_user: { id: user.id, name: fullName(user), email: user.email, role: user.role },
      suspended_at: account.suspended_at ?? null,
    } satisfies MeRecord);
  });

  app.get('/api/v1/customer/settings', (c) => {
    const { account, user } = signedIn(c);
    return c.json(showSettings(account, user));
  });

  app.put('/api/v1/customer/settings', async (c) => {
    const session = signedIn(c);
    const input = await body(c, settings);
    const { profile, ...groups } = input;
    return session.store.transaction(() => {
      // Person and account are changed in one transaction: if changeAccount refuses, the new name
      // or e-mail must not stay behind.
      const user = changePerson(session.store, session.user, {
        first_name: profile?.first_name,
        last_name: profile?.last_name,
        email: profile?.email,
        phone: profile?.phone,
      });
      // The callback gets the stored account, so that groups are merged into their present values.
      // The invoices group has no line of its own, because its single field goes through
      // billEmail.
      const account = changeAccount(session, (account) => ({
        account_type: profile?.account_type,
        account_name: profile?.account_name,
        alt_email: billEmail(account, session.user, input),
        billing: merge(account.billing, groups.billing),
        white_label: merge(account.white_label, groups.white_label),
        feature_flag: merge(account.feature_flag, groups.feature_flag),
        homekeeper_preferences: merge(account.homekeeper_preferences, groups.homekeeper_preferences),
        reschedule: merge(account.reschedule, groups.reschedule),
      }));
      return c.json(showSettings(account, user));
    });
  });

  app.get('/api/v1/customers/:id{[0-9]+}', (c) => {
    const { account, user } = ownAccount(c);
    return c.json(showCustomer(account, user));
  });

  app.put('/api/v1/customers/:id{[0-9]+}', async (c) => {
    const session = ownAccount(c);
    const { customer } = await body(
      c,
      z.object({
        customer: z.object({
          email: given(email),
          password: given(newPassword),
          first_name: given(nameText),
          last_name: given(nameText),
          developer: given(z.boolean()),
        }),
      }),
    );
    const { developer, password, ...profile } = customer;
    // The present password is accepted as a new one: a guest may repeat a request whose answer was lost.
    if (password && !isGuest(session.user) && !(await isPassword(password, session.user.password))) {
      fail(403, 'Please enter your current password to choose a new one.');
    }
    // A refusal has to come before the hashing and the transaction, while nothing has been
    // changed. Requests that keep their address skip it.
    if (profile.email) refuseInvited(c.var, profile.email);
    // Hashing is asynchronous and the transaction's callback is not, so the hash must be ready
    // before the transaction starts.
    const hash = password && (await hashPassword(password));
    return session.store.transaction(() => {
      const user = changePerson(session.store, session.user, { ...profile, password: hash });
      // Only a request with a password revokes tokens. A new name or address alone leaves them as
      // they are.
      if (password) revokeTokens(session.store, user, session.token);
      return c.json(
        showCustomer(
          changeAccount(session, () => ({ developer })),
          user,
        ),
      );
    });
  });

  app.get('/api/v1/customers/:id{[0-9]+}/settings/reschedule', (c) =>
    c.json(showBackup(ownAccount(c).account)),
  );

  app.put('/api/v1/customers/:id{[0-9]+}/settings/reschedule', async (c) => {
    const session = ownAccount(c);
    const backup = await body(c, backupTimes);
    // The schema looks at one entry at a time. Rules between days, and between start and end, are
    // checked here before anything is saved.
    checkBackupTimes(backup.times);
    return c.json(showBackup(changeAccount(session, () => ({ backup }))));
  });

  app.get('/api/v1/customer/metadata', (c) => {
    const { store, account, user } = signedIn(c);
    const { keys } = query(c, z.object({ keys: listOf(text).default([]) }));
    return c.json(
      keys.flatMap((key): MetadataEntry[] => {
        // This entry is worked out and not stored: it is the time of the first debt that the
        // ledger lists. The first 19 characters reach to the seconds, and the T between day and
        // time becomes a space. Without debts the entry is left out.
        if (key === 'negative_balance_since') {
          const since = debtsOf(store, account.id)[0]?.created_at;
          return since ? [{ key, value: `${since.slice(0, 19).replace('T', ' ')} UTC` }] : [];
        }
        // Asked for external.color, this gives color, while theme_mode stays as it is. The answer
        // repeats the key as it was asked for.
        const name = ownNames.includes(key) ? key : (/^external\.(.+)$/.exec(key)?.[1] ?? '');
        // An account entry is found by account id and name: account 12 and color give 12:color.
        // The language is asked for as external.language but comes from the user.
        const value = isUserField(name) ? user[name] : store.find(metadata, `${account.id}:${name}`)?.value;
        // An entry without a value is dropped instead of being answered with null, so the answer
        // can be shorter than the list of keys.
        return value === undefined ? [] : [{ key, value }];
      }),
    );
  });

  app.post('/api/v1/customer/metadata', async (c) => {
    const session = signedIn(c);
    const { store, account, user } = session;
    const { key, value: input } = await body(c, z.object({ key: text.min(1), value: z.json() }));
    // Not for group managers: upsell settings apply to all properties.
    if (key.startsWith('upsell_')) session.only('owner', 'admin');
    // Values are kept as text. A string stays as it is, true becomes "true", and an object becomes
    // its JSON.
    const value = typeof input === 'string' ? input : JSON.stringify(input);
    // Entries are saved under the plain name, without the prefix: what is posted as color is read
    // as external.color. A user field changes the caller's record only, not those of others in the
    // account.
    if (isUserField(key)) store.update(users, account.id, user.id, { [key]: value });
    else store.put(metadata, account.id, { account_id: account.id, name: key, value });
    return c.json({ key, value });
  });
}

/**
 * The e-mail address for bills may be in either of two fields. If there is none, group managers see their own and send
 * it back, which changes nothing.
 */
function billEmail(account: Account, user: User, { profile, invoices }: z.output<typeof settings>) {
  // The profile wins unless its field is undefined. A null there counts as an answer too, and the
  // address in invoices is then not looked at.
  const address = profile?.alt_email === undefined ? invoices?.alt_email : profile.alt_email;
  return user.role === 'member' && !account.alt_email && address === user.email ? undefined : address;
}

/** A day without a start, or with a start at midnight, has no backup time. */
function checkBackupTimes(times: BackupTime[]): void {
  // The set keeps a repeated day once. With one day entered twice, seven entries give a set of 6,
  // and 6 < 7 is refused.
  if (new Set(times.map(({ week_day }) => week_day)).size < times.length) {
    fail(422, 'Each day can have one backup time only.');
  }
  // Times are compared as text. A start at 09:00 fails with an end at 09:00 or 08:30, and also
  // without an end, since the empty text sorts before it. A span over midnight, such as 22:00 to
  // 01:00, fails as well.
  if (
    times.some(
      ({ start_time, end_time }) => start_time && start_time !== '00:00' && (end_time ?? '') <= start_time,
    )
  ) {
    fail(422, 'A backup time must end after its start.');
  }
}

/**
 * Merges a change into the stored account, checks the outcome and lets followTerms compare the
 * account before and after. The checks run inside the update's callback, so a refusal leaves it
 * before there is a new account to store. If the update gives nothing back, the session's account
 * is returned and followTerms is not called.
 */
function changeAccount(session: Session, change: (account: Account) => Change<Account>): Stored<Account> {
  const { store, user } = session;
  const before = session.account;
  const changed = store.update(accounts, platform, before.id, (account) => {
    // The rules below look at the merged outcome and not at the input, so equal values sent again
    // do not count as a change.
    const wanted = merge<Account>(account, change(account));
    // Some pages send all settings they show. Group managers may save them if those of the account are unchanged.
    if (user.role === 'member' && !isDeepStrictEqual(wanted, account))
      fail(403, 'Your role does not allow this.');
    // While first_booking is set, an account on before_cleaning can't switch to after_cleaning.
    // One that already has after_cleaning may send it again with its other settings.
    const { type } = wanted.billing.charge;
    // Before the first booking, the settings can't change to paying after the job: only the booking itself can.
    if (account.first_booking && type === 'after_cleaning' && type !== account.billing.charge.type) {
      fail(422, 'You are not allowed to change to charge after');
    }
    return wanted;
  });
  if (!changed) return before;
  followTerms(store, before, changed);
  return changed;
}

/** The session, if the id in the address is that of its account. */
function ownAccount(c: Call): Session {
  const session = signedIn(c);
  // The path gives text, so "42" is converted before it is compared with 42. The id of somebody
  // else's account gets the same 404 as one that is not in use.
  if (Number(c.req.param('id')) !== session.account.id) fail(404, 'This account does not exist.');
  return session;
}

const showBackup = ({ backup: { state, plan, cleaning, times } }: Account): RescheduleSettings => ({
  state,
  plan,
  cleaning,
  times,
});

/**
 * Joins two records into one customer: the id and account type are the account's, the name and
 * e-mail are the user's.
 */
function showCustomer(
  { id, account_type, developer }: Stored<Account>,
  { email, first_name, last_name }: User,
): Customer {
  return { id, email, first_name, last_name, account_type, developer };
}

/**
 * The address for bills is shown in two groups, so a page may send it back in either, and
 * billEmail has to expect both.
 */
function showSettings(
  account: Stored<Account>,
  { first_name, last_name, email, phone }: User,
): ClientSettings {
  const { account_name, account_type, alt_email } = account;
  return {
    profile: { first_name, last_name, email, phone, account_name, alt_email, account_type },
    invoices: { alt_email },
    billing: account.billing,
    white_label: account.white_label,
    feature_flag: account.feature_flag,
    homekeeper_preferences: account.homekeeper_preferences,
    reschedule: account.reschedule,
  };
}
