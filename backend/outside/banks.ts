/*
 * Ends charges that are still under way. Both exported functions go through endCharge, which lets
 * only a pending or processing charge change status. A settled charge then passes to creditCharge,
 * and settleDebts runs last, when the credit has been handled.
 */
import type { BackEnd } from '../http.ts';
import { creditCharge } from '../money/charging.ts';
import { settleDebts } from '../money/ledger.ts';
import { charges, type Charge } from '../records/credit.ts';
import type { Store, Stored } from '../store.ts';

/** Settles a charge: its money has arrived, and becomes credit. */
export function settleCharge(
  { store }: BackEnd,
  account: number,
  { charge_id }: { charge_id: number },
): void {
  store.transaction(() => {
    creditCharge(store, account, endCharge(store, account, charge_id, 'succeeded'));
    settleDebts(store, account);
  });
}

/** Ends a charge whose money will not arrive. */
export function failCharge(
  { store }: BackEnd,
  account: number,
  { charge_id, status = 'failed' }: { charge_id: number; status?: 'failed' | 'canceled' },
): void {
  endCharge(store, account, charge_id, status);
}

function endCharge(store: Store, account: number, id: number, status: Charge['status']): Stored<Charge> {
  const charge = store.get(charges, account, id);
  // A missing charge gives undefined, which fails here too. Settling the same charge twice throws
  // before creditCharge runs again.
  if (charge?.status !== 'pending' && charge?.status !== 'processing') {
    throw new Error(`Account ${account} has no charge ${id} on its way.`);
  }
  store.update(charges, account, id, { status });
  return { ...charge, status };
}
