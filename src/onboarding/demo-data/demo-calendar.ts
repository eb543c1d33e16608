import { DateTime } from 'luxon';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarReservation } from '~/models/calendar-reservation';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { JobProgress } from '~/models/job-progress';
import type { DemoKind } from './demo-kind';
import { type DemoStay, staysOn } from './demo-stays';
import { demoWork } from './demo-work';

export interface DemoPeriod {
  /** "yyyy-MM-dd", both days included. */
  start: string;
  end: string;
  /** All properties without them. */
  addressIds?: readonly number[];
}

const FIRST_ID: Record<DemoKind, number> = { rental: 2_100_000, regular: 3_000_000, company: 4_000_000 };

/**
 * The jobs and stays of an example. They are laid out around today, so that something is always going on, and
 * repeat in both directions for as far as anybody looks.
 */
export function demoCalendar(kind: DemoKind, { start, end, addressIds = [] }: DemoPeriod): CalendarViewDay[] {
  const isWanted = ({ address_id }: { address_id: number }) =>
    !addressIds.length || addressIds.includes(address_id);
  const days: CalendarViewDay[] = [];
  for (let date = DateTime.fromISO(start); date <= DateTime.fromISO(end); date = date.plus({ days: 1 })) {
    days.push({
      date: dayText(date),
      jobs: jobsOn(date, kind).filter(isWanted),
      reservations: kind === 'rental' ? reservationsOn(date).filter(isWanted) : [],
    });
  }
  return days;
}

function jobsOn(date: DateTime, kind: DemoKind): CalendarJob[] {
  const day = daysFromToday(date);
  return demoWork[kind]
    .flatMap(([service, property, pro, days], index): CalendarJob[] => {
      if (!days(day, date.weekday, property)) return [];
      const id = FIRST_ID[kind] + day * 100 + index;
      const slashed = date.toFormat('MM/dd/yyyy');
      return [
        {
          id,
          date: dayText(date),
          start_time: service.start,
          timezone: property.timezone,
          address_id: property.id,
          service_name: service.name,
          service_category: service.category,
          service_icon_url: `assets/img/service-categories/${service.category}.svg`,
          is_private: true,
          is_job_request: !pro,
          job_progress: pro ? progress(date, service) : 'request_waiting_reply',
          booking: {
            id: id + 1,
            start_date_no_earlier_than: slashed,
            start_time_no_earlier_than: clockText(service.start),
            end_date_no_later_than: slashed,
            end_time_no_later_than: clockText(service.end),
          },
          homekeeper_jobs: pro ? [{ id: id + 1001, homekeeper: { id: pro.id, name: pro.name } }] : [],
        },
      ];
    })
    .sort((a, b) => a.start_time.localeCompare(b.start_time));
}

/** The pros of an example are on time. */
function progress(date: DateTime, { start, minutes }: { start: string; minutes: number }): JobProgress {
  const begin = DateTime.fromISO(`${date.toISODate()}T${start}`);
  const now = DateTime.now();
  if (now < begin) return 'scheduled';
  return now < begin.plus({ minutes }) ? 'in_progress' : 'completed';
}

function reservationsOn(date: DateTime): CalendarReservation[] {
  const day = daysFromToday(date);
  const textOf = (other: number) => dayText(date.plus({ days: other - day }));
  return staysOn(day).map(({ property, arrival, departure, guests }) => {
    const adults = Math.min(guests, Math.max(2, guests - 2));
    return {
      id: property.id * 1000 + arrival + 500,
      address_id: property.id,
      check_in_date: textOf(arrival),
      check_out_date: textOf(departure),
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

function daysFromToday(date: DateTime): number {
  return Math.round(date.diff(DateTime.now().startOf('day'), 'days').days);
}

/** "Mar 27, 2025", in English like the back end's. */
function dayText(date: DateTime): string {
  return date.toFormat('MMM d, yyyy', { locale: 'en-US' });
}

/** "11:30am" */
function clockText(time: string): string {
  return DateTime.fromISO(time).toFormat('h:mma', { locale: 'en-US' }).toLowerCase();
}
