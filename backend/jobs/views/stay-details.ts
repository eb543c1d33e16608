import { addresses, type Address } from '../../records/address.ts';
import { bookings } from '../../records/booking.ts';
import { isCancelled, jobs } from '../../records/job.ts';
import { reservations, type Reservation } from '../../records/reservation.ts';
import { findService } from '../../records/service.ts';
import { find } from '../../resource.ts';
import type { Session } from '../../session.ts';
import type { Stored } from '../../store.ts';

interface AutomaticBookingSetting {
  automatic_booking_enabled?: boolean;
  required_team_service?: { key: string };
}

/** The service that is booked after the stay, and whether that happens by itself. */
export function automaticBookingOf(stay: Reservation, address: Address) {
  const setting = address['address_automatic_booking_setting'] as AutomaticBookingSetting | null | undefined;
  const key = setting?.required_team_service?.key ?? 'regular_cleaning.two_and_a_half_hours';
  return {
    bookable_service_key: key,
    is_automatic_booking_enabled:
      !!setting?.automatic_booking_enabled && (stay.automatic_booking[key] ?? true),
  };
}

export function showStayDetails(session: Session, stay: Stored<Reservation>): object {
  const address = find(session, addresses, stay.address_id);
  const setting = automaticBookingOf(stay, address);
  const { id, address_name, address1 } = address;
  return {
    ...stay,
    address: { id, address_name, address1 },
    guest_reservation_source_type: { name: stay.source_type_name },
    automatic_booking_settings: [setting],
    automatic_booking_statuses: [jobStatus(session, stay, setting), ...overlaps(session, stay)],
  };
}

const status = (key: string, text: string, metadata: object = {}) => ({ key, text, metadata });

function jobStatus(
  { store, account }: Session,
  stay: Stored<Reservation>,
  setting: ReturnType<typeof automaticBookingOf>,
): object {
  const { category } = findService(setting.bookable_service_key);
  const booked = store.where(bookings, account.id, 'address_id', stay.address_id);
  const ownBookings = new Set(
    booked.filter(({ reservation_id }) => reservation_id === stay.id).map(({ id }) => id),
  );
  const alike = store
    .where(jobs, account.id, 'address_id', stay.address_id)
    .filter((job) => findService(job.service_type_key).category === category);
  const own = alike.filter((job) => ownBookings.has(job.booking_id));
  const blocking = alike.filter((job) => job.date === stay.check_out_date && !isCancelled(job));

  if (own.some((job) => !isCancelled(job))) return status('booked', 'Job booked');
  if (!setting.is_automatic_booking_enabled) return status('disabled', 'Auto-schedule is off');
  if (blocking.length) {
    const booking_ids = blocking.map((job) => job.booking_id);
    return status('blocked_by_other_job', 'Blocked by another job', { booking_ids });
  }
  return own.length ? status('job_cancelled', 'Job cancelled') : status('not_booked', 'No job booked yet');
}

/** One guest may leave and the next arrive on the same day, unless their times say otherwise. */
function overlaps({ store, account }: Session, stay: Stored<Reservation>): object[] {
  const arrival = (one: Reservation) => `${one.check_in_date}T${one.check_in_time ?? '23:59'}`;
  const departure = (one: Reservation) => `${one.check_out_date}T${one.check_out_time ?? '00:00'}`;
  const others = store
    .where(reservations, account.id, 'address_id', stay.address_id)
    .filter((other) => other.id !== stay.id && other.status === 'active')
    .filter((other) => arrival(other) < departure(stay) && arrival(stay) < departure(other))
    .map(({ id, check_in_date, check_out_date }) => ({ id, check_in_date, check_out_date }));
  const metadata = { overlapped_by_guest_reservation: others };
  return others.length
    ? [status('overlapped_by_other_reservation', 'Overlaps another reservation', metadata)]
    : [];
}
