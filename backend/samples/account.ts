/*
 * Creates the sample accounts with their owners, and lists sign-ins for the sample data.
 * `sampleAccounts` makes the accounts in the store and returns them by name, so other samples can
 * attach records to them through `need`. The rental account is the most detailed one, with two
 * colleagues and its own service name. The e-mail addresses are written out both in `signIns` and
 * in `sampleAccounts`, so a change has to be made in both places.
 */
import { hashPasswordSync } from '../passwords.ts';
import { letterPicture } from '../pictures.ts';
import { createAccount, proSignIns, users, type AccountType, type Role } from '../records/account.ts';
import { serviceNames } from '../records/service-name.ts';
import { Sample } from '../sample.ts';
import { platform } from '../store.ts';
import { daysAgo } from './place.ts';

/**
 * Used for the listed sign-ins as well as for the stored hash, so the two can't drift apart.
 */
const password = 'welcome home';

interface SignIn {
  email: string;
  password: string;
  accountType: AccountType;
  role: Role;
}

/**
 * The role is the owner's unless it is given, so only the admin and the manager of the rental
 * account name one.
 */
const signIn = (email: string, accountType: AccountType, role: Role = 'owner'): SignIn => ({
  email,
  password,
  accountType,
  role,
});

/** The main sign-ins of the sample data, the richest account first. */
export const signIns = [
  signIn('rental@example.com', 'rental'),
  signIn('rental.admin@example.com', 'rental', 'admin'),
  signIn('rental.manager@example.com', 'rental', 'member'),
  signIn('home@example.com', 'regular'),
  signIn('office@example.com', 'company'),
  signIn('realtor@example.com', 'realtor'),
  signIn('employer@example.com', 'employer'),
  signIn('owing@example.com', 'rental'),
  signIn('client@example.com', 'regular'),
  signIn('weekly@example.com', 'regular'),
  signIn('cabin@example.com', 'regular'),
  signIn('qavo905@example.com', 'regular'),
  signIn('new.host@example.com', 'rental'),
];

/** The owners of the sample accounts, and an admin and a manager of the rental account. */
export const sampleAccounts = new Sample(({ store }) => {
  // Hashed once and shared by everybody here, as hashing is slow by design.
  const hash = hashPasswordSync(password);
  const person = (first_name: string, last_name: string, email: string, phone: string) => ({
    first_name,
    last_name,
    email,
    phone,
    password: hash,
  });
  // Spread into the rental, regular, company and client accounts; the other accounts leave the
  // field to `createAccount`.
  const booked = { first_booking: false };
  // `times` has one entry for each `week_day` from 0 to 6. All start with null hours, and the
  // later spreads overwrite them for two days: 1 gets 11:00 to 15:00, and 3 gets 09:30 to 14:00.
  // For the other days the condition is false, and spreading that adds nothing.
  const rental = createAccount(store, person('Maya', 'Torres', 'rental@example.com', '+16195550142'), {
    ...booked,
    account_type: 'rental',
    account_name: 'Torres Stays',
    created_at: '2025-03-03T17:20:00.000Z',
    billing: { charge: { type: 'after_cleaning' }, hide_billing_history: 'false' },
    feature_flag: { advanced_mode: true },
    backup: {
      state: 'inactive',
      plan: 'change_plan',
      times: [0, 1, 2, 3, 4, 5, 6].map((week_day) => ({
        week_day,
        start_time: null,
        end_time: null,
        ...(week_day === 1 && { start_time: '11:00', end_time: '15:00' }),
        ...(week_day === 3 && { start_time: '09:30', end_time: '14:00' }),
      })),
    },
  });
  store.create(serviceNames, rental.account_id, {
    account_id: rental.account_id,
    key: 'window_washing.one_hour',
    name: 'Windows & Glass Doors',
  });
  // Adds a user to the rental account that exists already, whereas `createAccount` makes an
  // account together with its owner.
  const colleague = (role: Role, who: ReturnType<typeof person>) =>
    store.create(users, rental.account_id, { ...who, role, account_id: rental.account_id });
  const rentalAdmin = colleague('admin', person('Ben', 'Okafor', 'rental.admin@example.com', '+16195550187'));
  const rentalManager = colleague(
    'member',
    person('Lucía', 'Vega', 'rental.manager@example.com', '+15125550121'),
  );

  // Stored under `platform` and not under an account, since this sign-in belongs to none of the
  // customers.
  store.create(proSignIns, platform, { email: 'pro@example.com', password: hash });
  // Other samples rely on these names. `newHost` is dated one day back from now, so it stays a
  // recent account, while the rental account has a fixed date.
  return {
    rental,
    rentalAdmin,
    rentalManager,
    regular: createAccount(store, person('Noah', 'Lindqvist', 'home@example.com', '+14155550163'), {
      ...booked,
      account_type: 'regular',
    }),
    company: createAccount(store, person('Priya', 'Raman', 'office@example.com', '+14155550118'), {
      ...booked,
      account_type: 'company',
      account_name: 'Larkspur Studio',
      white_label: { background: '#1B2440', logo: letterPicture('Larkspur') },
    }),
    realtor: createAccount(store, person('Owen', 'Hale', 'realtor@example.com', '+15125550175'), {
      account_type: 'realtor',
      account_name: 'Hale Homes',
    }),
    employer: createAccount(store, person('Grace', 'Kim', 'employer@example.com', '+12065550134'), {
      account_type: 'employer',
      account_name: 'Tidewater Labs',
    }),
    owing: createAccount(store, person('Felix', 'Moreau', 'owing@example.com', '+16195550156'), {
      account_type: 'rental',
      account_name: 'Moreau Rentals',
    }),
    newHost: createAccount(store, person('Hana', 'Brandt', 'new.host@example.com', '+16195550171'), {
      account_type: 'rental',
      account_name: 'Brandt Stays',
      created_at: daysAgo(1),
    }),
    client: createAccount(store, person('Theo', 'Abara', 'client@example.com', '+14155550149'), booked),
  };
});
