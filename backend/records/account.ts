import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import { now } from '../clock.ts';
import { fail } from '../http.ts';
import { kind, platform, type Store, type Stored } from '../store.ts';
import { partnerOfGuest } from './partner.ts';
import { freeSubscription, subscriptions } from './subscription.ts';

export const accountTypes = ['regular', 'rental', 'company', 'realtor', 'employer'] as const;
export type AccountType = (typeof accountTypes)[number];

export interface BackupTime {
  week_day: number;
  start_time: string | null;
  end_time: string | null;
}

export interface Account {
  account_type: AccountType;
  account_name: string | null;
  /** Where bills go, if not to the account holder. */
  alt_email: string | null;
  referral_code: string;
  /** The account whose referral code was redeemed. Null once the inviter has got the gift. */
  invited_by?: number | null;
  /** The code of the partner whose offer was accepted. */
  partner?: string;
  first_booking: boolean;
  developer: boolean;
  created_at: string;
  /** Since when the plan is cancelled because of a failed payment. */
  suspended_at?: string | null;
  billing: {
    charge: { type: 'before_cleaning' | 'after_cleaning' };
    hide_billing_history: 'true' | 'false';
  };
  white_label: { background: string | null; logo: string | null };
  feature_flag: { advanced_mode: boolean };
  homekeeper_preferences: { gender: 'any' | 'male' | 'female' };
  /**
   * When a search should ask all pros: a number of hours before the job, or once a percentage of the time between
   * request and job is over. The back end only stores this.
   */
  reschedule: { max_time_cutoff: number; max_percent_cutoff: number };
  /** What may happen if a pro can't come. */
  backup: {
    state: 'active' | 'inactive';
    plan: string;
    cleaning?:
      | 'any_homekeeper_customized_times'
      | 'any_homekeeper_same_cleaning'
      | 'preferred_homekeeper_customized_times'
      | null;
    times: BackupTime[];
  };
}

export const accounts = kind<Account>('account');

export type Role = 'owner' | 'admin' | 'member';

/** A person who signs in. An account has one owner. A "member" manages groups, and sees only their properties. */
export interface User {
  account_id: number;
  first_name: string;
  last_name: string;
  email: string;
  phone: string | null;
  role: Role;
  /** The display language and the look, as the application stores them. Without them, each device keeps its own. */
  language?: string;
  theme_mode?: string;
  app_theme_variant?: string;
  /** A salted hash. Null if the user came with an outside identity and never chose a password. */
  password: string | null;
  /** The first password hash of a guest. */
  guest_password?: string | null;
  /** Whether a pro entered this person as a client. They can't sign in until they sign up with this e-mail address. */
  is_unclaimed?: boolean;
  /** Whether an employer has made the account and the person has not yet used a link from the mails. */
  is_invited?: boolean;
}

export const users = kind<User>('user', (user) => user.email.toLowerCase());

export const email = z
  .string()
  .trim()
  .regex(/^[^\s@]+@[^\s@]+$/, 'Please enter a valid email.');
export const newPassword = z.string().min(8, 'A password needs at least 8 characters.').max(200);

export function checkFree(store: Store, address: string, except?: Stored<User>): void {
  const user = store.find(users, address.toLowerCase());
  if (user && user.id !== except?.id) fail(422, 'Email has already been taken');
}

/**
 * Whether this person uses their employer's account, which must get nothing that is meant for them alone. False for
 * people who share the account of a home.
 */
export const worksForAnother = (store: Store, { role, account_id }: User): boolean =>
  role !== 'owner' && store.get(accounts, platform, account_id)?.account_type !== 'regular';

/** The sign-in of a pro, which belongs to the pros' application. */
export const proSignIns = kind<{ email: string; password: string }>('pro-sign-in', (pro) =>
  pro.email.toLowerCase(),
);

/** Whether the person has ever signed in. Pros and employers also make accounts for others. */
export const hasComeIn = ({ is_unclaimed, is_invited }: User): boolean => !is_unclaimed && !is_invited;

export const fullName = ({ first_name, last_name }: Pick<User, 'first_name' | 'last_name'>): string =>
  `${first_name} ${last_name}`.trim();

/** The names of accounts for visitors who look around or follow a partner's link. */
const guestNames = ['Guest', 'Client 1'];

/** Whether the user is a guest, who has not chosen a password yet. Names can't tell: everybody can change theirs. */
export const isGuest = ({ password, guest_password }: User): boolean =>
  !!password && password === guest_password;

export type NewUser = Pick<User, 'first_name' | 'last_name' | 'email' | 'password'> & Partial<User>;

export function createAccount(store: Store, user: NewUser, account: Partial<Account> = {}): Stored<User> {
  const isNewGuest = guestNames.includes(fullName(user));
  const partner = isNewGuest ? partnerOfGuest(user.email)?.code : undefined;
  return store.transaction(() => {
    const { id } = store.create(accounts, platform, {
      account_type: 'regular',
      account_name: null,
      alt_email: null,
      referral_code: randomBytes(4).toString('hex').toUpperCase(),
      first_booking: true,
      developer: false,
      created_at: now(),
      billing: { charge: { type: 'before_cleaning' }, hide_billing_history: 'false' },
      white_label: { background: null, logo: null },
      feature_flag: { advanced_mode: false },
      homekeeper_preferences: { gender: 'any' },
      reschedule: { max_time_cutoff: 24, max_percent_cutoff: 50 },
      backup: {
        state: 'inactive',
        plan: 'change_plan',
        times: [0, 1, 2, 3, 4, 5, 6].map((week_day) => ({ week_day, start_time: null, end_time: null })),
      },
      ...(partner && { partner }),
      ...account,
    });
    store.create(subscriptions, id, freeSubscription);
    const guest = isNewGuest && { guest_password: user.password };
    return store.create(users, id, { phone: null, role: 'owner', ...user, ...guest, account_id: id });
  });
}

/** Gives a new user the account that a pro has made for a client with the same e-mail address, if any. */
export function claimAccount(
  store: Store,
  user: NewUser,
  account: Partial<Account> = {},
): Stored<User> | undefined {
  const entered = store.find(users, user.email.toLowerCase());
  if (!entered?.is_unclaimed) return undefined;
  store.update(accounts, platform, entered.account_id, account);
  return store.update(users, entered.account_id, entered.id, { ...user, is_unclaimed: false });
}

export function ownerOf(store: Store, account: number): Stored<User> {
  const owner = store.list(users, account).find((user) => user.role === 'owner');
  if (!owner) throw new Error(`Account ${account} has no owner.`);
  return owner;
}
