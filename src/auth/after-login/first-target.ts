import type { PageValues } from '~/core/navigation/page-params';
import { EMPLOYER_DASHBOARD } from '~/employer/shared/dashboard-path';
import type { AccountType } from '~/models/account-type';

export interface Target {
  /** A route path. */
  page: string;
  data?: PageValues;
}

/** The account, for the rules of `firstTarget`. A method is called only if no earlier rule has decided. */
export interface SignedInAccount {
  type: AccountType | '';
  isMember: boolean;
  /** Null without credit from an employer. */
  employeeTarget(): Promise<Target | null>;
  propertyIds(): Promise<number[]>;
  /** Set if a link has pointed to a booking. */
  bookingTarget: (() => Promise<Target>) | null;
  makeCurrent(propertyId: number): void;
}

/** The page that an account sees first. The first rule that applies decides. */
export async function firstTarget(account: SignedInAccount): Promise<Target> {
  if (account.type === 'employer') return { page: EMPLOYER_DASHBOARD };
  if (account.isMember) return { page: 'overview' };

  const ofEmployee = await account.employeeTarget().catch(() => null);
  if (ofEmployee) return ofEmployee;

  const [first, second] = await account.propertyIds();
  if (!first) return { page: getAddFirstAddressRedirectPage(account.type), data: { hasNoAddresses: true } };
  if (account.bookingTarget) return account.bookingTarget();
  account.makeCurrent(first);
  return { page: second || account.type === 'rental' ? 'overview' : 'schedule' };
}

/** The first page of an account without a property. */
export function getAddFirstAddressRedirectPage(type: AccountType | ''): string {
  if (type === 'rental') return 'overview';
  return type === 'company' ? 'add-first-property/company' : 'add-first-property/normal';
}
