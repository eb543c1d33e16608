import type { CompleteHistoryItem } from '~/models/billing-history-item';
import type { CustomerCharge } from '~/models/customer-charge';
import type { PaymentMethod } from '~/models/payment-method';
import type { StatusLook } from '../shared/payment-methods';

/** A charge whose money has not arrived. */
export interface PendingCharge extends CustomerCharge, StatusLook {
  isPendingClientCharge: true;
  payment_method?: PaymentMethod;
}

/** An entry of the billing history. */
export type BillingRow = CompleteHistoryItem | PendingCharge;

export const isPendingCharge = (row: BillingRow): row is PendingCharge => 'isPendingClientCharge' in row;

const WAITING: StatusLook = { class: 'charge-badge-pending', icon: 'ellipsis-horizontal-circle-outline' };
const ENDED: StatusLook = { class: 'charge-badge-canceled', icon: 'warning' };

export function pendingCharges(
  charges: readonly CustomerCharge[],
  methods: readonly PaymentMethod[],
): PendingCharge[] {
  return charges
    .filter(({ status }) => status !== 'succeeded')
    .reverse()
    .map((charge) => ({
      ...charge,
      ...(charge.status === 'canceled' || charge.status === 'failed' ? ENDED : WAITING),
      isPendingClientCharge: true,
      payment_method: methods.find(({ id }) => id === charge.payment_method_id),
    }));
}

/** The cents that are still on their way. */
export const totalPendingCharges = (charges: readonly CustomerCharge[]): number =>
  charges
    .filter(({ status }) => status === 'pending' || status === 'processing')
    .reduce((sum, { amount }) => sum + amount, 0);

export const newestFirst = (rows: readonly BillingRow[]): BillingRow[] =>
  rows
    .map((row) => ({ row, time: Date.parse(isPendingCharge(row) ? row.date : row.created_at) }))
    .sort((a, b) => b.time - a.time)
    .map(({ row }) => row);

/** Removes a bank account's client secret, so that the row can go to another page or into a help request. */
export function withoutSecret(row: BillingRow): BillingRow {
  if (!row.payment_method?.metadata) return row;
  const { stripe: _secret, ...metadata } = row.payment_method.metadata;
  return { ...row, payment_method: { ...row.payment_method, metadata } };
}
