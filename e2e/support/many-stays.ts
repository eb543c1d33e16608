/*
 * Writes many past stays straight into the store, as copies of one the account already has.
 */
import type { BackEnd } from '../../backend/http.ts';
import { addDays } from '../../backend/jobs/times.ts';
import { reservations } from '../../backend/records/reservation.ts';

/** Stays of one night, one for each day from January 1, 2001 on. */
export function addManyStays({ store }: BackEnd, account: number, count: number): void {
  // The account needs an active stay beforehand. Its dates are overridden below: day 0 runs from
  // 2001-01-01 to 2001-01-02.
  const model = store.list(reservations, account).find(({ status }) => status === 'active')!;
  store.transaction(() => {
    for (let day = 0; day < count; day++) {
      const check_in_date = addDays('2001-01-01', day);
      store.create(reservations, account, {
        ...model,
        check_in_date,
        check_out_date: addDays(check_in_date, 1),
      });
    }
  });
}
