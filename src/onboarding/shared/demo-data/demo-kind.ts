import type { Viewer } from '~/core/session/viewer';
import type { AccountType } from '~/models/account-type';

/** What somebody looks after: rentals, a home or an office. It decides which example they see. */
export type DemoKind = Extract<AccountType, 'rental' | 'regular' | 'company'>;

/** Who hasn't said it yet, or looks after properties in another way, sees a home. */
export function demoKindOf(viewer: Viewer): DemoKind {
  const type = viewer.accountType();
  if (type === 'regular' || type === 'rental' || type === 'company') return type;
  return viewer.isRental() ? 'rental' : 'regular';
}
