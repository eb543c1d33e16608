import { DateTime } from 'luxon';
import { CREDIT_TYPES } from '../../src/overview/reports/report-table/credit-types.ts';
import { maintenanceById } from '../inventory/catalogue.ts';
import { clockText, isoDate, longDate } from '../jobs/times.ts';
import { requestStatus } from '../jobs/views/parts.ts';
import { debitsFor, total } from '../money/ledger.ts';
import { jobBilling } from '../money/views.ts';
import { addresses, placeOf, type Address } from '../records/address.ts';
import { charges, credits } from '../records/credit.ts';
import { invoices } from '../records/invoice.ts';
import { items, pastUpkeep, upkeep, type PastUpkeep, type Upkeep } from '../records/item.ts';
import { prosOf } from '../records/job-pro.ts';
import {
  hasPassed,
  isCancelled,
  isUnderWay,
  jobs,
  nextJob,
  statusText,
  timeJobs,
  type TimedJob,
} from '../records/job.ts';
import { paymentMethods } from '../records/payment-method.ts';
import { reservations } from '../records/reservation.ts';
import { ownServiceName } from '../records/service-name.ts';
import type { Session } from '../session.ts';
import type { Stored } from '../store.ts';

/** A value, or a text with the key by which it is sorted and filtered. */
export type Cell = string | number | null | { text: string; key: string };

export interface Row {
  /** The property's time zone, which decides what "today" means. */
  timezone: string;
  cells: Record<string, Cell>;
}

export const shownOf = (cell: Cell = null) => (typeof cell === 'object' && cell ? cell.text : cell);
export const keyOf = (cell: Cell = null) => (typeof cell === 'object' && cell ? cell.key : cell);

const day = (date: string): Cell => ({ text: longDate(date), key: date });

/** Makes a row for each record, with the cells of its property. */
function rowsOf<T extends { address_id: number }>(
  session: Session,
  records: readonly T[],
  cellsOf: (record: T, address: Address) => Row['cells'],
): Row[] {
  const properties = new Map(session.list(addresses).map((address) => [address.id, address]));
  return records.flatMap((record) => {
    const address =
      properties.get(record.address_id) ?? placeOf(session.store, session.account.id, record.address_id);
    if (!address) return [];
    return { timezone: address.timezone, cells: { ...propertyCells(address), ...cellsOf(record, address) } };
  });
}

const propertyCells = (address: Stored<Address>): Row['cells'] => ({
  'address.id': address.id,
  'address.name': address.address_name,
  'address.address_1': address.address1,
  'address.address_2': address.address2,
  'address.city': address.city,
  'address.state': address.add_state,
  'address.zipcode': address.zip,
  'address.country': address.country_code,
  'address.latitude': address.latitude,
  'address.longitude': address.longitude,
});

function jobCells(session: Session, prefix: string, job: TimedJob | undefined): Row['cells'] {
  if (!job) return {};
  return {
    [`${prefix}.id`]: job.id,
    [`${prefix}.date`]: day(job.date),
    [`${prefix}.start_time`]: { text: clockText(job.start_time), key: job.start_time },
    [`${prefix}.status`]: statusOf(job),
    [`${prefix}.service_type`]: ownServiceName(session, job.service_type_key),
  };
}

/** A job that was cancelled, or passed without being done, has none of the three states that a filter can name. */
function statusOf(job: TimedJob): Cell {
  if (job.job_progress === 'completed') return { key: 'completed', text: 'Completed' };
  if (isUnderWay(job)) return { key: 'in_progress', text: 'In Progress' };
  const request = requestStatus(job);
  if (isCancelled(job) || hasPassed(job) || request === 'failed')
    return { key: 'unfinished', text: statusText(job) };
  return { key: 'scheduled', text: 'Scheduled' };
}

/**
 * What paid the largest part of a job: "card visa 4242", "us_bank_account 6789" or the type of a credit. The key is
 * the text that the application shows, because people type it into filters.
 */
function paymentMethodOf({ store, account }: Session, job: TimedJob): Cell {
  const [debit] = debitsFor(store, account.id, { job_id: job.id })
    .filter(({ credit_id, purpose }) => credit_id !== null && purpose !== 'tip' && purpose !== 'parking')
    .sort((a, b) => b.amount - a.amount);
  const credit = debit?.credit_id && store.get(credits, account.id, debit.credit_id);
  if (!credit) return null;
  const charge = credit.charge_id && store.get(charges, account.id, credit.charge_id);
  if (!charge) return { text: credit.from_type, key: CREDIT_TYPES[credit.from_type] ?? '' };
  const method = store.get(paymentMethods, account.id, charge.payment_method_id);
  const type = method?.type ?? 'card';
  return {
    text: [type, method?.card?.brand, charge.last4].filter(Boolean).join(' '),
    key: [type === 'card' ? 'Card' : 'Bank Account', charge.last4].filter(Boolean).join(' ending in '),
  };
}

export function overviewRows(session: Session): Row[] {
  const work = Map.groupBy(timeJobs(session, session.list(jobs)), (job) => job.address_id);
  const properties = session.list(addresses).map(({ id }) => ({ address_id: id, own: work.get(id) ?? [] }));
  return rowsOf(session, properties, ({ own }) => ({
    ...jobCells(session, 'next_job', nextJob(own)),
    ...jobCells(
      session,
      'last_completed_job',
      own.findLast((job) => job.job_progress === 'completed'),
    ),
  }));
}

export function jobRows(session: Session): Row[] {
  const billed = Map.groupBy(
    session.list(invoices).flatMap(({ items }) => items),
    ({ job_id }) => job_id,
  );
  return rowsOf(session, timeJobs(session, session.list(jobs)), (job) => {
    const bills = billed.get(job.id);
    const cents = bills ? total(bills) : jobBilling(session.store, session.account.id, job).amount_cleaning;
    return {
      ...jobCells(session, 'jobs', job),
      'jobs.pro':
        prosOf(session, job)
          .map(({ homekeeper }) => homekeeper.name)
          .join(', ') || null,
      'jobs.amount': cents ? cents / 100 : null,
      'jobs.payment_method': paymentMethodOf(session, job),
    };
  });
}

/** The maintenances of assets that are due, done or skipped. */
export function maintenanceRows(session: Session): Row[] {
  const assets = new Map(session.list(items).map(({ id, name }) => [id, name]));
  const cells = (entry: Stored<Upkeep | PastUpkeep>, date: string, progress: string) => ({
    'maintenances.id': entry.id,
    'maintenances.date': day(date),
    'maintenances.item': assets.get(entry.room_object_id) ?? null,
    'maintenances.name': maintenanceById(entry.maintenance_id).name,
    'maintenances.progress': progress,
  });
  return [
    ...rowsOf(session, session.list(upkeep), (due) => cells(due, due.next_due_date, 'Due')),
    ...rowsOf(session, session.list(pastUpkeep), (past, { timezone }) => {
      const date = isoDate(DateTime.fromISO(past.maintained_at, { zone: timezone }));
      return cells(past, date, past.status === 'completed' ? 'Completed' : 'Skipped');
    }),
  ];
}

export function reservationRows(session: Session): Row[] {
  const stays = session.list(reservations).filter(({ status }) => status !== 'inactive');
  return rowsOf(session, stays, (stay) => ({
    'guest_reservation.check_in_date': day(stay.check_in_date),
    'guest_reservation.check_out_date': day(stay.check_out_date),
    'guest_reservation.nights':
      (Date.parse(stay.check_out_date) - Date.parse(stay.check_in_date)) / 86_400_000,
    'guest_reservation.total_guests': stay.total_guests,
    'guest_reservation.source': stay.source_type_name,
  }));
}
