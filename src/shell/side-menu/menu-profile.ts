import type { AccountType } from '~/models/account-type';
import type { UserRole } from '~/models/user-role';
import type { MenuReader } from './menu-items';

export interface MenuProfile extends MenuReader {
  name: string;
}

/**
 * What the device knows of the person in front of it, so that the menu is right before anything has loaded.
 * It picks entries and opens no doors: the back end checks every right itself.
 */
export function readProfile(): MenuProfile {
  const read = (key: string) => localStorage.getItem(key) || null;
  return {
    // A guest has picked a type a moment before there is an account.
    accountType: (read('accountType') ?? read('guest_view_type')) as AccountType | null,
    role: read('user_role') as UserRole | null,
    isBeta: read('beta') === 'true',
    name: read('customer_name') ?? '',
  };
}
