import { addDays, todayAt } from '../jobs/times.ts';
import { addresses, localTime } from '../records/address.ts';
import { autoSchedules } from '../records/auto-schedule.ts';
import { reservations } from '../records/reservation.ts';
import { timedChange } from '../timed-change.ts';
import { autoSchedule } from './auto-schedule.ts';

/**
 * Lets auto-schedule look at a property again when the next stay is near enough, and on the day after a job there was
 * cancelled or moved. On the same day would be too early, because somebody may be about to book another job.
 */
export const staysComeNear = timedChange({
  kind: autoSchedules,
  due({ store }, account, setting) {
    const property = store.get(addresses, account, setting.address_id);
    if (!property || !setting.automatic_booking_enabled) return undefined;
    if (setting.needs_new_look)
      return localTime(store, account, property.id).plus({ days: 1 }).startOf('day').toMillis();
    const days = setting.book_when_days_left_to_check_in_date_is_within;
    const horizon = addDays(todayAt(property), days);
    const [next] = store
      .where(reservations, account, 'address_id', property.id)
      .flatMap(({ status, check_in_date: day }) => (status === 'active' && day > horizon ? day : []))
      .sort();
    return next ? localTime(store, account, property.id, addDays(next, -days)).toMillis() : undefined;
  },
  run: (backEnd, account, { address_id }) => autoSchedule(backEnd, account, [address_id]),
});
