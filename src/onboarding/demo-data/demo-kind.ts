import type { AccountType } from '~/models/account-type';

/** What somebody looks after: rentals, a home or an office. It decides which example they see. */
export type DemoKind = Extract<AccountType, 'rental' | 'regular' | 'company'>;

/** Who hasn't said it yet, or looks after properties in another way, sees the rentals: they show the most. */
export function demoKindOf(type: AccountType | null): DemoKind {
  return type === 'regular' || type === 'company' ? type : 'rental';
}
