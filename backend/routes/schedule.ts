import { DateTime } from 'luxon';
import { z } from 'zod';
import { fail, id, text, type App } from '../http.ts';
import { day, listOf, query } from '../query.ts';
import { addresses, type Address } from '../records/address.ts';
import { bookings } from '../records/booking.ts';
import { prosOf } from '../records/job-pro.ts';
import { jobs, jobsAt, timeJobs, type TimedJob } from '../records/job.ts';
import { reservations, type Reservation } from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import { find } from '../resource.ts';
import { signedIn, type Session } from '../session.ts';
import type { Stored } from '../store.ts';

const calendarQuery = z.object({
  calendar_start_date: day.optional(),
  calendar_end_date: day.optional(),
  scope: text.optional(),
  'filters[address_ids]': listOf(id).optional(),
  'filters[homekeeper_ids]': listOf(id).optional(),
});

export default function (app: App): void {
  // The days of a period with the jobs and the stays at the properties.
  app.get('/api/v1/customer/calendar-view', (c) => {
    const session = signedIn(c);
    const wish = query(c, calendarQuery);
    const { scope, 'filters[address_ids]': properties, 'filters[homekeeper_ids]': people } = wish;
    const days = period(wish.calendar_start_date, wish.calendar_end_date);
    const isAt = ({ address_id }: { address_id: number }) => !properties || properties.includes(address_id);

    const dates = new Set(days.map((day) => day.toISODate()));
    const work = timeJobs(
      session,
      session.list(jobs).filter((job) => dates.has(job.date) && isAt(job)),
    ).filter(
      (job) => !people || prosOf(session, job).some(({ homekeeper }) => people.includes(homekeeper.id)),
    );
    const jobsByDate = Map.groupBy(work, (job) => job.date);
    const stays = session.list(reservations).filter(isAt);

    return c.json(
      days.map((day) => {
        const date = day.toISODate() ?? '';
        const today = stays.filter((stay) => stay.check_in_date <= date && date <= stay.check_out_date);
        return {
          date: longDate(day),
          ...((scope ?? 'jobs') === 'jobs' && {
            jobs: (jobsByDate.get(date) ?? []).map((job) => calendarJob(session, job)),
          }),
          ...((scope ?? 'reservations') === 'reservations' && {
            reservations: today.map((stay) => calendarStay(session, stay, date)),
          }),
          // Nobody can ask a pro for a time yet.
          ...((scope ?? 'availability_requests') === 'availability_requests' && {
            availability_requests: [],
          }),
        };
      }),
    );
  });

  // Jobs and stays at one property in the order of time, so that a job follows the stay it cleans up after.
  app.get('/api/v1/customer/addresses/:id{[0-9]+}/cards/list', (c) => {
    const session = signedIn(c);
    const address = find(session, addresses, c.req.param('id'));
    const { job_ids: ids } = query(c, z.object({ job_ids: listOf(id).optional() }));
    const now = DateTime.now();
    const work = jobsAt(session, address.id)
      .filter((job) => (ids ? ids.includes(job.id) : job.end > now))
      .map((job) => ({ at: job.start, card: jobCard(session, job) }));
    const stays = session
      .at(address.id, reservations)
      .map((stay) => ({ at: moment(stay.check_in_date, stay.check_in_time, address), stay }))
      .filter(({ stay }) => !ids && moment(stay.check_out_date, stay.check_out_time, address) > now)
      .map(({ at, stay }) => ({ at, card: stayCard(stay, address) }));
    return c.json(
      [...work, ...stays].sort((a, b) => a.at.toMillis() - b.at.toMillis()).map(({ card }) => card),
    );
  });
}

function period(from: string | undefined, to: string | undefined): DateTime<true>[] {
  const today = DateTime.now().startOf('day');
  const start = from ? DateTime.fromISO(from) : today.minus({ days: 30 });
  const end = to ? DateTime.fromISO(to) : today.plus({ days: 90 });
  const length = end.diff(start, 'days').days;
  if (!start.isValid || !(length >= 0 && length < 400)) fail(422, 'This period is not valid.');
  return Array.from({ length: length + 1 }, (_, days) => start.plus({ days }));
}

const moment = (date: string, time: string | null, { timezone }: Address): DateTime =>
  DateTime.fromISO(`${date}T${time ?? '12:00'}`, { zone: timezone });

const longDate = (date: DateTime): string => date.toFormat('MMM d, yyyy', { locale: 'en-US' });

function calendarJob(session: Session, job: TimedJob): object {
  const { key, name, category } = findService(job.service_type_key);
  const booking = session.get(bookings, job.booking_id);
  const day = (date = job.date) => DateTime.fromISO(date).toFormat('MM/dd/yyyy');
  const hour = (time = job.start_time) => DateTime.fromISO(time).toFormat('h:mma').toLowerCase();
  return {
    id: job.id,
    date: longDate(job.start),
    start_time: job.start_time,
    timezone: job.start.zoneName,
    address_id: job.address_id,
    service_name: name,
    original_service_name: name,
    service_type_key: key,
    service_category: category.key,
    service_category_id: category.id,
    service_icon_url: category.icon_url,
    service_map_icon_url: category.icon_url,
    is_private: job.is_private,
    is_job_request: false,
    job_progress: job.job_progress,
    chat_rooms_with_unread_messages: [],
    booking: {
      id: job.booking_id,
      start_date_no_earlier_than: day(booking?.start_date_no_earlier_than),
      start_time_no_earlier_than: hour(booking?.start_time_no_earlier_than),
      end_date_no_later_than: day(booking?.end_date_no_later_than),
      end_time_no_later_than: hour(booking?.end_time_no_later_than),
    },
    homekeeper_jobs: prosOf(session, job),
  };
}

function calendarStay(session: Session, stay: Stored<Reservation>, date: string): object {
  const { total_guests, total_adults, total_children, total_pets, total_infants } = stay;
  const counts = { total_guests, total_adults, total_children, total_pets, total_infants };
  const status =
    date === stay.check_in_date ? 'check_in' : date === stay.check_out_date ? 'check_out' : 'stay';
  return {
    ...stay,
    check_in_date: longDate(DateTime.fromISO(stay.check_in_date)),
    check_out_date: longDate(DateTime.fromISO(stay.check_out_date)),
    timezone: session.get(addresses, stay.address_id)?.timezone,
    reservation_status: status,
    details: counts,
  };
}

function jobCard(session: Session, job: TimedJob): object {
  const { key, name, duration_in_minutes, category } = findService(job.service_type_key);
  const booking = session.get(bookings, job.booking_id);
  const type = { key, name, duration_in_minutes, service_category: category };
  return {
    id: `cleaning-${job.id}`,
    template: 'cleaning',
    template_data: {
      job: {
        id: job.id,
        is_private: job.is_private,
        start_datetime_local: job.start.toFormat("yyyy-MM-dd'T'HH:mm"),
        service_type_details: type,
        type: { name },
        icon_url: category.icon_url,
      },
      booking: {
        id: job.booking_id,
        plan_id: booking?.plan_id,
        price: booking?.price,
        bookable_service: type,
      },
      homekeepers: prosOf(session, job).map(({ homekeeper }) => ({ ...homekeeper, text: homekeeper.name })),
    },
  };
}

function stayCard(stay: Stored<Reservation>, { id, address1 }: Stored<Address>): object {
  return {
    id: `guest_reservation-${stay.id}`,
    template: 'guest_reservations',
    template_data: { ...stay, status: 'active', address: { id, address1 } },
  };
}
