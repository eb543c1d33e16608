import type { ClientSettings } from '~/models/client-settings';
import type { MeRecord } from '~/models/me-record';

/** The e-mail address for bills: the owner's, unless another one is set. */
export function billEmailOf({ invoices }: ClientSettings, { customer_account: owner }: MeRecord): string {
  return invoices.alt_email || owner.email;
}
