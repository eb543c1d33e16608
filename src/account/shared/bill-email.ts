import type { ClientSettings } from '~/models/client-settings';
import type { MeRecord } from '~/models/me-record';

/** The address that gets the bills: that of the owner, unless another one is set. */
export function billEmailOf({ invoices }: ClientSettings, { customer_account: owner }: MeRecord): string {
  return invoices.alt_email || owner.email;
}
