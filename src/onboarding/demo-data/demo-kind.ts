import type { AccountType } from '~/models/account-type';

/** What somebody looks after: rentals, a home or an office. It decides which example they see. */
export type DemoKind = Extract<AccountType, 'rental' | 'regular' | 'company'>;

/** Who hasn't said it yet, or looks after properties in another way, sees the rentals: they show the most. */
export function readDemoKind(): DemoKind {
  const type = localStorage.getItem('accountType') ?? localStorage.getItem('guest_view_type');
  return type === 'regular' || type === 'company' ? type : 'rental';
}
