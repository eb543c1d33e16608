import type { BillingBalance } from '../../src/models/billing-balance.ts';
import type { BillingHistoryItem } from '../../src/models/billing-history-item.ts';
import type { JobBilling } from '../../src/models/job-billing.ts';
import type { PaymentMethod as ShownMethod } from '../../src/models/payment-method.ts';
import { charges, creditReasons, credits, debits, type Credit, type Debit } from '../records/credit.ts';
import { quotedPrice, sharesOf } from '../records/job-pro.ts';
import { hasPassed, isCancelled, jobs, timeJob, type Job } from '../records/job.ts';
import { employees, transfers } from '../records/employee.ts';
import type { PaymentMethod } from '../records/payment-method.ts';
import { findPro } from '../records/pro.ts';
import type { Session } from '../session.ts';
import type { Store, Stored } from '../store.ts';
import { debitsFor, total } from './ledger.ts';
import { hasFeeToWaive } from './refunds.ts';

export function showMethod(method: Stored<PaymentMethod>, { user }: Session): ShownMethod {
  const { id, type, status, action_required, is_primary, user_id, last4, card, bank } = method;
  return {
    id,
    type,
    status,
    action_required,
    is_primary,
    is_own: user_id === user.id,
    metadata: {
      last4,
      last: last4,
      brand: card?.brand,
      bank_name: bank?.bank_name,
      account_type: bank?.account_type,
      stripe: bank && user.role !== 'member' ? { client_secret: bank.client_secret } : undefined,
    },
  };
}

const usd = new Intl.NumberFormat('en-US', {
  style: 'currency',
  currency: 'USD',
  trailingZeroDisplay: 'stripIfInteger',
});

const typeOf = (credit: Credit) => (credit.from_type === 'charge' ? 'charge' : 'credit');

function sourceName({ from_type, transferred_from }: Credit): string {
  return transferred_from?.account_name ?? (from_type === 'charge' ? 'Prepaid' : creditReasons[from_type]);
}

/** A credit as the balance shows it. */
export function showCredit(
  store: Store,
  account: number,
  credit: Credit,
): BillingBalance['balance_details'][number] {
  const { amount, amount_left, transferred_from } = credit;
  const charge = credit.charge_id ? store.get(charges, account, credit.charge_id) : undefined;
  return {
    amount,
    amount_left,
    credit_type: typeOf(credit),
    label: `${usd.format(amount_left / 100)} left from ${usd.format(amount / 100)} ${credit.label}`,
    transferred_from,
    payment_method: charge ? { metadata: { last: charge.last4 } } : null,
  };
}

function stateOf(store: Store, account: number, job: Stored<Job>): string {
  if (isCancelled(job)) return 'cancelled';
  return timeJob(store, account, job).job_progress === 'completed' ? 'completed' : 'scheduled';
}

/** A pro's team, or an employee. */
function receiverOf(store: Store, account: number, { homekeeper_id, transfer_id }: Debit) {
  const pro = homekeeper_id ? findPro(store, account, homekeeper_id) : undefined;
  if (pro) return { name: pro.team_name, owner_id: pro.id };
  const transfer = transfer_id ? store.get(transfers, account, transfer_id) : undefined;
  const employee = transfer && store.get(employees, account, transfer.employee_id);
  if (!employee) return null;
  const { source_user_first_name, source_user_last_name, source_user_email } = employee;
  const name = [source_user_first_name, source_user_last_name].filter(Boolean).join(' ');
  return { name: name || source_user_email, owner_id: null };
}

function showDebit(store: Store, account: number, debit: Debit): BillingHistoryItem['details'][number] {
  const job = debit.job_id ? store.get(jobs, account, debit.job_id) : undefined;
  const team = receiverOf(store, account, debit);
  const canBeWaived = job && debit.purpose === 'cancellation_fee' && hasFeeToWaive(store, account, job.id);
  return {
    debit_type: debit.purpose === 'refund' ? 'refund' : 'debit',
    amount_used: debit.amount,
    debit_source_billable_type:
      debit.purpose === 'subscription' ? 'Infrastructure::Models::Plan::SubscriptionInvoice' : debit.purpose,
    debit_fee: debit.fee_percentage === undefined ? null : { fee_percentage: debit.fee_percentage },
    cleaning_id: job?.id ?? null,
    cleaning_date: job?.date ?? null,
    cleaning_state: job ? stateOf(store, account, job) : null,
    // If a cancelled job has a `booking_id` here, the application offers to waive its fee.
    booking_id: job && (canBeWaived || !isCancelled(job)) ? job.booking_id : null,
    address_id: debit.address_id ?? null,
    transferred_to: team && { team },
  };
}

export interface HistoryFilter {
  address_ids?: number[] | undefined;
  homekeeper_id?: number;
}

/** Debts, and every credit with its uses, the newest first. With a filter, only matching uses and their credits. */
export function billingHistory(
  session: Session,
  { address_ids, homekeeper_id }: HistoryFilter,
): BillingHistoryItem[] {
  const { store, user } = session;
  const account = session.account.id;
  const isMember = user.role === 'member';
  const isInSight = (property: number | undefined) =>
    (!isMember || session.properties.has(property ?? 0)) &&
    (!address_ids || address_ids.includes(property ?? 0));
  const usesOf = Map.groupBy(store.list(debits, account), ({ credit_id }) => credit_id);
  const fits = (use: Debit) =>
    isInSight(use.address_id) && (!homekeeper_id || use.homekeeper_id === homekeeper_id);
  const owed = (usesOf.get(null) ?? []).filter(fits).map((use): BillingHistoryItem => ({
    id: use.id,
    type: 'debt',
    credit_type: 'debt',
    amount: use.amount,
    date: use.created_at,
    created_at: use.created_at,
    added_by: null,
    from_credit_type_name: null,
    transferred_from: null,
    source_cleaning_id: null,
    source_cleaning_date: null,
    last4: null,
    refunded: false,
    details: [showDebit(store, account, use)],
  }));

  const paid = store.list(credits, account).flatMap((credit): BillingHistoryItem | [] => {
    const uses = usesOf.get(credit.id) ?? [];
    const shown = uses.filter(fits);
    const source = credit.job_id ? store.get(jobs, account, credit.job_id) : undefined;
    const job = source && (!isMember || session.sees(source)) ? source : undefined;
    const fitsItself = credit.homekeeper_id === (homekeeper_id ?? null) && isInSight(job?.address_id);
    if (!shown.length && !fitsItself) return [];

    const charge = credit.charge_id ? store.get(charges, account, credit.charge_id) : undefined;
    const isRefundable = charge && credit.amount_left > 0 && !isMember;
    return {
      id: credit.id,
      type: typeOf(credit),
      credit_type: typeOf(credit),
      // Group managers only see the part of the credit that was used at their properties.
      amount: isMember && !fitsItself ? total(shown) : credit.amount,
      date: credit.created_at,
      created_at: credit.created_at,
      added_by: credit.added_by,
      from_credit_type_name: sourceName(credit),
      transferred_from: credit.transferred_from,
      source_cleaning_id: job?.id ?? null,
      source_cleaning_date: job?.date ?? null,
      payment_method: charge ? { id: charge.payment_method_id } : null,
      last4: charge?.last4 ?? null,
      refunded: total(uses.filter(({ purpose }) => purpose === 'refund')) === credit.amount,
      refundable: isRefundable
        ? {
            charge_token: charge.token,
            currency: 'usd',
            amount_to_refund: credit.amount_left,
            cleaning_id: uses.find(({ job_id }) => job_id)?.job_id ?? 'null',
          }
        : undefined,
      details: shown.map((use) => showDebit(store, account, use)),
    };
  });
  return [...owed, ...paid].sort((a, b) => b.created_at.localeCompare(a.created_at) || b.id - a.id);
}

const forTheWork = new Set<Debit['purpose']>(['job', 'cancellation_fee', 'bill', 'pro_payment']);

/** What a job cost and which credits paid for it, without tips and parking money. */
export function jobBilling(store: Store, account: number, job: Stored<Job>): JobBilling {
  const uses = debitsFor(store, account, { job_id: job.id }).filter(({ purpose }) => forTheWork.has(purpose));
  const paid = uses.filter(({ credit_id }) => credit_id !== null);
  const cleaning_state = stateOf(store, account, job);
  // Once a job is done, its whole price is booked, and refunds reduce it. A job to which no pro came costs nothing.
  const isBooked =
    isCancelled(job) ||
    (cleaning_state === 'completed' && !job.is_private) ||
    (hasPassed(timeJob(store, account, job)) && !sharesOf(store, account, job).length);
  const price = isBooked ? 0 : (quotedPrice(store, account, job) ?? 0);
  const amount_cleaning = Math.max(price, total(uses));
  return {
    amount_cleaning,
    full_paid: !isCancelled(job) && total(paid) >= amount_cleaning,
    cleaning_state,
    booking_id: !isCancelled(job) || hasFeeToWaive(store, account, job.id) ? job.booking_id : null,
    details: paid.flatMap(({ amount: amount_used, credit_id }) => {
      const credit = store.get(credits, account, credit_id ?? 0);
      return credit ? { amount_used, amount: credit.amount, date: credit.created_at } : [];
    }),
  };
}
