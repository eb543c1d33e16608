import { accounts } from '../records/account.ts';
import { bookingOf, bookings } from '../records/booking.ts';
import { isCancelled, jobs, type Job } from '../records/job.ts';
import { reservations } from '../records/reservation.ts';
import { platform, type Store, type Stored } from '../store.ts';
import { addDays, wallClock, windowFrom } from './times.ts';

/**
 * Gives a job without backup times those of the account, for the week after the job. Leaves out days with another job,
 * and all days from the next guests on: the job must be done before they arrive.
 */
export function addUsualBackupTimes(store: Store, account: number, job: Stored<Job>): void {
  const { id, backup_times } = bookingOf(store, account, job);
  if (backup_times.length) return;
  const { times } = store.get(accounts, platform, account)?.backup ?? { times: [] };
  const others = store
    .where(jobs, account, 'address_id', job.address_id)
    .filter((other) => other.id !== job.id && !isCancelled(other));
  const stays = store
    .where(reservations, account, 'address_id', job.address_id)
    .filter(({ status, check_out_date }) => status === 'active' && check_out_date > job.date);
  const isFree = (day: string) =>
    !others.some(({ date }) => date === day) && !stays.some(({ check_in_date }) => check_in_date <= day);
  const usual = [1, 2, 3, 4, 5, 6, 7]
    .map((days) => addDays(job.date, days))
    .filter(isFree)
    .flatMap((date) => {
      const { start_time, end_time } =
        times.find(({ week_day }) => week_day === wallClock(date).weekday - 1) ?? {};
      // Midnight also means no backup time.
      if (!start_time || start_time === '00:00' || !end_time) return [];
      const window = windowFrom(date, start_time, job.service_type_key);
      const fits = window.end_date_no_later_than === date && window.end_time_no_later_than <= end_time;
      return fits ? [{ date, start_time }] : [];
    });
  store.update(bookings, account, id, { backup_times: usual });
}
