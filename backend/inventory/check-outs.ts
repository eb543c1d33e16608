import { DateTime } from 'luxon';
import { localTime } from '../records/address.ts';
import { departureOf, reservations } from '../records/reservation.ts';
import { timedChange } from '../timed-change.ts';
import { useUpForStay } from './stock.ts';

/** When a guest leaves, takes what they used off the counts: once, even if several entries stand for this guest. */
export const guestsLeave = timedChange({
  kind: reservations,
  due: ({ store }, account, stay) =>
    stay.checked_out || stay.status === 'inactive'
      ? undefined
      : localTime(store, account, stay.address_id, departureOf(stay)).toMillis(),
  run(backEnd, account, stay) {
    const { store } = backEnd;
    const isCounted = store
      .where(reservations, account, 'address_id', stay.address_id)
      .some((other) => other.checked_out && other.check_in_date === stay.check_in_date);
    store.update(reservations, account, stay.id, { checked_out: true });
    const left = localTime(store, account, stay.address_id, departureOf(stay));
    // Skips guests who left over a day ago: calendars are read daily, and the counts already reflect these guests.
    if (!isCounted && left.plus({ days: 1 }) > DateTime.now())
      useUpForStay(backEnd, account, stay.address_id, left.toUTC().toISO() ?? '');
  },
});
