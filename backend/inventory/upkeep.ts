/*
 * Keeps the maintenance schedule of items: when each maintenance is next due, and what was done or
 * skipped. `planUpkeep` creates the open records, and `recordUpkeep` later moves one of them on
 * and adds an entry to the history. Days are those of the property's local time, held as ISO
 * dates.
 */
import { DateTime } from 'luxon';
import { isoDate } from '../jobs/times.ts';
import { localTime } from '../records/address.ts';
import { pastUpkeep, upkeep, type Item, type PastUpkeep, type Upkeep } from '../records/item.ts';
import type { Store, Stored } from '../store.ts';
import { categoryById, maintenanceById, maintenancesOf } from './catalogue.ts';

/**
 * Luxon keeps to the end of shorter months: with a frequency of 1 and the unit "months",
 * 2024-01-31 leads to 2024-02-29.
 */
function dueAfter(day: string, maintenance_id: number): string {
  const { frequency, frequency_unit } = maintenanceById(maintenance_id);
  return isoDate(DateTime.fromISO(day).plus({ [frequency_unit]: frequency }));
}

/** Gives a new asset the maintenances of its category. */
export function planUpkeep(
  store: Store,
  account: number,
  { id, address_id, category_id }: Stored<Item>,
): void {
  for (const { id: maintenance_id } of maintenancesOf(categoryById(category_id))) {
    store.create(upkeep, account, {
      address_id,
      room_object_id: id,
      maintenance_id,
      next_due_date: dueAfter(isoDate(localTime(store, account, address_id)), maintenance_id),
      last_maintenance_at: null,
    });
  }
}

/** The next due date of a maintenance that is done or skipped today. */
export function dueAgain(
  store: Store,
  account: number,
  { address_id, maintenance_id, next_due_date }: Upkeep,
): string {
  const today = isoDate(localTime(store, account, address_id));
  // Counts from the later of the two days, so early work keeps the rhythm. With a monthly
  // maintenance and today 2024-05-03, a due date of 2024-05-10 moves to 2024-06-10, but an overdue
  // 2024-04-20 moves to 2024-06-03. Comparing as text works because ISO dates sort by time.
  return dueAfter(next_due_date > today ? next_due_date : today, maintenance_id);
}

/** Records a maintenance and moves its due date on. If it was done on an earlier day, the date counts from that day. */
export function recordUpkeep(
  store: Store,
  account: number,
  due: Stored<Upkeep>,
  { status, maintained_at: at }: Pick<PastUpkeep, 'status' | 'maintained_at'>,
): Stored<PastUpkeep> {
  const { address_id, room_object_id, maintenance_id, next_due_date } = due;
  const time = localTime(store, account, address_id, at);
  const [day, today] = [isoDate(time), isoDate(localTime(store, account, address_id))];
  const isCompleted = status === 'completed';
  const maintained_at = time.toJSDate().toISOString();
  return store.transaction(() => {
    // Only completed work can count from an earlier day. A skipped maintenance goes through
    // `dueAgain` whatever its day, and keeps the old `last_maintenance_at`.
    store.update(upkeep, account, due.id, {
      next_due_date:
        isCompleted && day < today ? dueAfter(day, maintenance_id) : dueAgain(store, account, due),
      ...(isCompleted && { last_maintenance_at: maintained_at }),
    });
    // `due_date` is the date before the move, taken from `due` above, so the history shows what
    // this maintenance was due for.
    return store.create(pastUpkeep, account, {
      address_id,
      room_object_id,
      maintenance_id,
      status,
      maintained_at,
      due_date: next_due_date,
    });
  });
}
