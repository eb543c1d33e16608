import type { Viewer } from '~/core/session/viewer';
import type { AccountType } from '~/models/account-type';

/** What the person looks after: rentals, a home or an office. This decides which example they see. */
export type DemoKind = Extract<AccountType, 'rental' | 'regular' | 'company'>;

/** People who have not said what they look after, or have other properties, see a home. */
export function demoKindOf(viewer: Viewer): DemoKind {
  const type = viewer.accountType();
  if (type === 'regular' || type === 'rental' || type === 'company') return type;
  return viewer.isRental() ? 'rental' : 'regular';
}
