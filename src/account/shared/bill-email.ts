import type { ClientSettings } from '~/models/client-settings';
import type { MeRecord } from '~/models/me-record';

/** Where bills go: to the owner, until there is an address for them. */
export function billEmailOf({ invoices }: ClientSettings, { customer_account: owner }: MeRecord): string {
  return invoices.alt_email || owner.email;
}
