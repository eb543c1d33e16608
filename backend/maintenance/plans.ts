import type { BackEnd } from '../http.ts';
import { isoDate, todayAt, wallClock } from '../jobs/times.ts';
import { addresses, localTime } from '../records/address.ts';
import { items } from '../records/item.ts';
import { maintenancePlans, type MaintenancePlan } from '../records/maintenance-plan.ts';
import type { Stored } from '../store.ts';
import { timedChange } from '../timed-change.ts';
import { link } from './links.ts';
import { addTask } from './tasks.ts';

const actor = { by: 'Recurring Maintenance' };

/** The application sends a day as midnight on the device, in Greenwich perhaps the day before. */
const dayOf = (date: string): string =>
  date.includes('T') ? new Date(Date.parse(date) + 13 * 3_600_000).toISOString().slice(0, 10) : date;

/** The plan's first day after today, counted from `first`. Skips days that were missed. */
function nextDay({ frequency, frequency_number }: MaintenancePlan, first: string, today: string): string {
  const start = wallClock(first);
  const passed = wallClock(today).diff(start, frequency).get(frequency);
  const turns = Math.floor(passed / frequency_number) + 1;
  return isoDate(start.plus({ [frequency]: turns * frequency_number }));
}

/** Adds a plan's task on the day when it is due. */
export const maintenanceFallsDue = timedChange({
  kind: maintenancePlans,
  due: ({ store }, account, { address_id, next_do_date }) =>
    localTime(store, account, address_id, dayOf(next_do_date)).toMillis(),
  run(backEnd, account, plan) {
    const { store } = backEnd;
    const property = store.get(addresses, account, plan.address_id);
    if (!property) return;
    const day = dayOf(plan.next_do_date);
    const counted_from = plan.counted_from ?? day;
    if (!plan.served_days.includes(day)) makeTask(backEnd, account, plan, day);
    store.update(maintenancePlans, account, plan.id, {
      next_do_date: nextDay(plan, counted_from, todayAt(property)),
      counted_from,
      served_days: [...new Set([...plan.served_days, day])],
    });
  },
});

function makeTask(backEnd: BackEnd, account: number, plan: Stored<MaintenancePlan>, due_date: string): void {
  const { store } = backEnd;
  const { id: maintenance_plan_id, address_id, name: title, description, room_object_id } = plan;
  const task = addTask(
    backEnd,
    account,
    { address_id, title, description, due_date, maintenance_plan_id },
    actor,
  );
  if (room_object_id && store.get(items, account, room_object_id)) {
    link(store, account, task, { attachable_type: 'RoomObject', attachable_id: room_object_id }, actor);
  }
}
