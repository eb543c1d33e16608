import { randomUUID } from 'node:crypto';
import type { BackEnd } from '../http.ts';
import { invoices, type Invoice } from '../records/invoice.ts';
import { pros, type Pro } from '../records/pro.ts';
import type { Stored } from '../store.ts';

interface Bill {
  homekeeper_id: number;
  address_id: number;
  /** In cents. */
  amount: number;
  /** Now, unless said. */
  created_at?: string;
}

/** A pro bills the account for work at a property. */
export function sendBill(
  { store }: BackEnd,
  account: number,
  { homekeeper_id, address_id, amount, created_at = new Date().toISOString() }: Bill,
): Stored<Invoice> {
  const pro = store.get(pros, account, homekeeper_id);
  if (!pro) throw new Error(`Account ${account} has no pro ${homekeeper_id}.`);
  const { id, name, first_name, email, phone } = pro;
  return store.create(invoices, account, {
    address_id,
    uuid: randomUUID(),
    state: 'active',
    amount,
    amount_due: amount,
    full_paid: false,
    created_at,
    note: null,
    team_id: pro.main_team_id,
    homekeeper_data: { id, name, first_name, email, phone },
  });
}

/** A pro whom the account has added signs up. From then on their contact details are their own. */
export function acceptInvitation(
  { store }: BackEnd,
  account: number,
  { homekeeper_id }: { homekeeper_id: number },
): Stored<Pro> {
  const pro = store.update(pros, account, homekeeper_id, { state: 'active' });
  if (!pro) throw new Error(`Account ${account} has no pro ${homekeeper_id}.`);
  return pro;
}
