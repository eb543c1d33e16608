import { daysFromToday, isoDay } from '~/core/format/days';
import { timeLabel } from '~/core/format/times';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { JobProgress } from '~/models/job-progress';
import type { CalendarPeriod } from '~/schedule/shared/schedule-service';
import type { DemoKind } from '../shared/demo-data/demo-kind';
import { type DemoStay, staysOn } from './demo-stays';
import { demoWork } from './demo-work';

const FIRST_ID: Record<DemoKind, number> = { rental: 2_100_000, regular: 3_000_000, company: 4_000_000 };

/**
 * The jobs and stays of an example. They are spread around today, so that something is always going on, and repeat in
 * both directions without end.
 */
export function demoCalendar(
  kind: DemoKind,
  { start, end, addressIds = [] }: CalendarPeriod,
): CalendarViewDay[] {
  const isWanted = ({ address_id }: { address_id: number }) =>
    !addressIds.length || addressIds.includes(address_id);
  const days: CalendarViewDay[] = [];
  for (let day = daysFromToday(start); day <= daysFromToday(end); day++) {
    days.push({
      date: dayText(day),
      jobs: jobsOn(day, kind).filter(isWanted),
      reservations: kind === 'rental' ? reservationsOn(day).filter(isWanted) : [],
    });
  }
  return days;
}

/** `day` counts from today. */
function jobsOn(day: number, kind: DemoKind): CalendarJob[] {
  const weekday = new Date(isoDay(day)).getUTCDay() || 7;
  return demoWork[kind]
    .flatMap(([service, property, pro, days], index): CalendarJob[] => {
      if (!days(day, weekday, property)) return [];
      const id = FIRST_ID[kind] + day * 100 + index;
      const slashed = write(day, { month: '2-digit', day: '2-digit', year: 'numeric' });
      return [
        {
          id,
          date: dayText(day),
          start_time: service.start,
          timezone: property.timezone,
          address_id: property.id,
          service_name: service.name,
          service_category: service.category,
          service_icon_url: `assets/img/service-categories/${service.category}.svg`,
          is_private: true,
          is_job_request: !pro,
          job_progress: pro ? progress(day, service) : 'request_waiting_reply',
          booking: {
            id: id + 1,
            start_date_no_earlier_than: slashed,
            start_time_no_earlier_than: timeLabel(service.start),
            end_date_no_later_than: slashed,
            end_time_no_later_than: timeLabel(service.end),
          },
          homekeeper_jobs: pro ? [{ id: id + 1001, homekeeper: { id: pro.id, name: pro.name } }] : [],
        },
      ];
    })
    .sort((a, b) => a.start_time.localeCompare(b.start_time));
}

/** The pros of an example are always on time. */
function progress(day: number, { start, minutes }: { start: string; minutes: number }): JobProgress {
  const begin = Date.parse(`${isoDay(day)}T${start}`);
  if (Date.now() < begin) return 'scheduled';
  return Date.now() < begin + minutes * 60_000 ? 'in_progress' : 'completed';
}

function reservationsOn(day: number): CalendarReservation[] {
  return staysOn(day).map(({ id, property, arrival, departure, guests }) => {
    const adults = Math.min(guests, Math.max(2, guests - 2));
    return {
      id,
      address_id: property.id,
      check_in_date: dayText(arrival),
      check_out_date: dayText(departure),
      check_in_time: '16:00',
      check_out_time: '11:00',
      timezone: property.timezone,
      reservation_status: statusOn(day, { arrival, departure }),
      total_guests: guests,
      total_adults: adults,
      total_children: guests - adults,
      total_pets: 0,
    };
  });
}

function statusOn(
  day: number,
  { arrival, departure }: Pick<DemoStay, 'arrival' | 'departure'>,
): CalendarReservation['reservation_status'] {
  if (day === arrival) return 'check_in';
  return day === departure ? 'check_out' : 'stay';
}

/** A day as "Mar 27, 2025". */
function dayText(day: number): string {
  return write(day, { month: 'short', day: 'numeric', year: 'numeric' });
}

/** In English, like the back end's texts. */
function write(day: number, format: Intl.DateTimeFormatOptions): string {
  return new Date(isoDay(day)).toLocaleDateString('en-US', { ...format, timeZone: 'UTC' });
}
