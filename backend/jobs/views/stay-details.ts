/*
 * Shows a guest's stay together with the state of the jobs that should follow it.
 * `showStayDetails` asks one `Turnovers` object about each service in its setting, and `jobStatus`
 * translates the answers into a key, a text and related ids. `overlaps` adds at most one more
 * status, about other stays at the property.
 */
import type {
  AutomaticBookingStatus,
  GuestReservationDetail,
} from '../../../src/integrations/shared/guest-reservation-detail.ts';
import { showCustomValues } from '../../custom-values.ts';
import { addresses } from '../../records/address.ts';
import { timeJob } from '../../records/job.ts';
import { sharesOf } from '../../records/job-pro.ts';
import { arrivalOf, departureOf, reservations, type Reservation } from '../../records/reservation.ts';
import { find } from '../../resource.ts';
import type { Session } from '../../session.ts';
import { showStay } from '../../stays/stays.ts';
import { type BookedJob, type Turnover, Turnovers } from '../../stays/turnovers.ts';
import type { Stored } from '../../store.ts';

export function showStayDetails(session: Session, stay: Stored<Reservation>): GuestReservationDetail {
  const address = find(session, addresses, stay.address_id);
  const turnovers = new Turnovers(session.store, session.account.id, address);
  const services = turnovers.setting.service_keys;
  // There may be no turnover after this stay. The setting is then looked up for the stay alone,
  // otherwise for the stays that the turnover covers.
  const time = turnovers.after(stay);
  // The statuses for the services come first, one for each and in the order of the setting; a
  // possible overlap follows.
  return {
    ...showStay(stay),
    custom_fields: showCustomValues(session, 'GuestReservation', stay),
    automatic_booking_settings: services.map((key) => ({
      bookable_service_key: key,
      is_automatic_booking_enabled: turnovers.isOn(time?.stays ?? [stay], key),
    })),
    automatic_booking_statuses: [
      ...services.map((key) => jobStatus(session, turnovers.afterStay(stay, key))),
      ...overlaps(session, stay),
    ],
  };
}

const bookingIds = (jobs: BookedJob[]) => jobs.map((job) => job.booking_id);
const status = (
  key: string,
  text: string,
  metadata: AutomaticBookingStatus['metadata'] = {},
): AutomaticBookingStatus => ({ key, text, metadata });

/** The state of these jobs, in the words of the schedule. */
function textOf({ store, account }: Session, booked: BookedJob[]): string {
  // One pro on any of the jobs is enough for "Job booked", so this is tested before the searches.
  if (booked.some((job) => sharesOf(store, account.id, job).length)) return 'Job booked';
  // A job counts as asked only while it has a search that hasn't failed. With no search, or only
  // failed ones, the text is "Not Accepted".
  const isAsked = booked
    .map((job) => timeJob(store, account.id, job))
    .some(({ search }) => search && search !== 'failed');
  return isAsked ? 'Requested' : 'Not Accepted';
}

function jobStatus(session: Session, turnover: Turnover): AutomaticBookingStatus {
  // Only "booked" and "blocked" read `turnover.by`, to name the bookings concerned. A state
  // without a case of its own is shown as not booked.
  switch (turnover.state) {
    case 'booked':
      return status('booked', textOf(session, turnover.by), { booking_ids: bookingIds(turnover.by) });
    case 'disabled':
      return status('disabled', 'Auto-schedule is off');
    case 'blocked':
      return status('blocked_by_other_job', 'Blocked by another job', {
        booking_ids: bookingIds(turnover.by),
      });
    case 'job_cancelled':
      return status('job_cancelled', 'Job cancelled');
    case 'no_time':
      return status('no_time', 'No time for a job after the check-out');
    default:
      return status('not_booked', 'No job booked yet');
  }
}

/** The other stays at the same time. A guest may arrive on the day when another leaves, unless their times overlap. */
function overlaps({ store, account }: Session, stay: Stored<Reservation>): AutomaticBookingStatus[] {
  // Both comparisons are strict, so stays that merely touch don't overlap. If this guest leaves at
  // 11:00 and another arrives at 15:00 that day, neither is reported; an arrival at 10:00 is. The
  // stay itself is left out by its id, since it would overlap with itself.
  const others = store
    .where(reservations, account.id, 'address_id', stay.address_id)
    .filter(({ id, status }) => id !== stay.id && status === 'active')
    .filter((other) => arrivalOf(other) < departureOf(stay) && arrivalOf(stay) < departureOf(other))
    .map(({ id, check_in_date, check_out_date }) => ({ id, check_in_date, check_out_date }));
  const metadata = { overlapped_by_guest_reservation: others };
  // A list of one or none, so that the caller can spread it and a stay without overlaps gets no
  // extra status.
  return others.length
    ? [status('overlapped_by_other_reservation', 'Overlaps another reservation', metadata)]
    : [];
}
