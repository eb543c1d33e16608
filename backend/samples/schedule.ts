import { DateTime } from 'luxon';
import type { Address } from '../records/address.ts';
import { bookings, jobPros, jobs, plans, type Booking, type Job } from '../records/job.ts';
import type { Pro } from '../records/pro.ts';
import { reservations } from '../records/reservation.ts';
import { findService } from '../records/service.ts';
import { named, Sample } from '../sample.ts';
import type { Store, Stored } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';

/** How many days the sample schedule reaches into the past and the future. */
const past = 45;
const future = 75;

/** A job with what belongs to it. */
export interface Work {
  job: Stored<Job>;
  booking: Stored<Booking>;
  pro: Stored<Pro> | undefined;
}

/** The work at each property, under the property's name. */
export const sampleSchedule = new Sample(({ store, need }) => {
  const { rental, regular, company } = need(sampleAccounts);
  const properties = need(sampleProperties);
  const team = need(samplePros);

  const { rosa, jamal, hana, elena } = team.rental;
  const rentals = named(properties.rental, (property, index) => {
    const crew: Crew =
      property.city === 'Austin'
        ? { regular_cleaning: hana, pool_cleaning: elena }
        : { regular_cleaning: rosa, laundry: jamal };
    const place = new Place(store, rental.account_id, property, crew);
    addStays(place, index);
    return place;
  });
  for (const place of [rentals.northParkBungalow, rentals.southCongressCasa]) {
    place.addPlan('pool_cleaning.one_hour', [2], '09:00', 'every_week', 'Every week on Tuesday at 9:00am');
  }

  const home = new Place(store, regular.account_id, properties.regular.home, {
    regular_cleaning: team.regular.amara,
  });
  home.addPlan(
    'regular_cleaning.two_and_a_half_hours',
    [4],
    '10:00',
    'every_week',
    'Every week on Thursday at 10:00am',
  );

  const offices = named(
    properties.company,
    (office) => new Place(store, company.account_id, office, { regular_cleaning: team.company.victor }),
  );
  offices.mainOffice.addPlan(
    'regular_cleaning.four_hours',
    [1, 2, 3, 4, 5],
    '18:00',
    'every_day',
    'Monday to Friday at 6:00pm',
  );
  offices.studio.addPlan(
    'regular_cleaning.one_hour',
    [3],
    '12:00',
    'every_week',
    'Every week on Wednesday at 12:00pm',
  );

  return {
    rental: named(rentals, ({ work }) => work),
    regular: { home: home.work },
    company: named(offices, ({ work }) => work),
  };
});

/** Guests come and go, with a cleaning on the day when they leave. Every property has its own rhythm. */
function addStays(place: Place, index: number): void {
  for (let stay = 0, arrival = -past + (index % 4); arrival < future; stay++) {
    const nights = 2 + ((index + stay * 3) % 4);
    const guests = 1 + ((index + stay) % 5);
    const departure = arrival + nights;
    place.store.create(reservations, place.account, {
      address_id: place.property.id,
      check_in_date: place.day(arrival),
      check_out_date: place.day(departure),
      check_in_time: '16:00',
      check_out_time: '11:00',
      total_guests: guests,
      total_adults: Math.min(guests, 2),
      total_children: Math.max(guests - 2, 0),
      total_infants: 0,
      total_pets: stay % 6 === 5 ? 1 : 0,
    });
    place.addJob('regular_cleaning.two_and_a_half_hours', departure, '11:00', {
      progress: (index * 7 + stay) % 23 === 5 ? 'client_cancelled' : 'scheduled',
    });
    if (stay % 5 === 3) place.addJob('laundry.one_hour', departure, '12:00');
    arrival = departure + ((index + stay) % 3);
  }
}

/** Who does each category of work. What is left is booked through the platform, and has no pro yet. */
type Crew = Partial<Record<string, Stored<Pro>>>;

class Place {
  readonly store: Store;
  readonly account: number;
  readonly property: Stored<Address>;
  readonly work: Work[] = [];
  readonly #crew: Crew;
  readonly #today: DateTime<true>;

  constructor(store: Store, account: number, property: Stored<Address>, crew: Crew) {
    this.store = store;
    this.account = account;
    this.property = property;
    this.#crew = crew;
    this.#today = DateTime.now().setZone(property.timezone).startOf('day') as DateTime<true>;
  }

  day(offset: number): string {
    return this.#today.plus({ days: offset }).toISODate();
  }

  /** A job, its booking, and the crew's pro for this kind of work. */
  addJob(
    service: string,
    offset: number,
    start_time: string,
    { progress = 'scheduled', plan = null }: { progress?: string; plan?: number | null } = {},
  ): void {
    const { store, account, property } = this;
    const date = this.day(offset);
    const pro = this.#crew[findService(service).category.key];
    const shared = { address_id: property.id, service_type_key: service };
    const booking = store.create(bookings, account, {
      ...shared,
      plan_id: plan,
      price: pro ? null : 9500,
      start_date_no_earlier_than: date,
      start_time_no_earlier_than: start_time,
      end_date_no_later_than: date,
      end_time_no_later_than: DateTime.fromISO(start_time).plus({ hours: 5 }).toFormat('HH:mm'),
    });
    const job = store.create(jobs, account, {
      ...shared,
      booking_id: booking.id,
      date,
      start_time,
      is_private: pro?.is_private ?? false,
      job_progress: progress,
    });
    if (pro)
      store.create(jobPros, account, { address_id: property.id, job_id: job.id, homekeeper_id: pro.id });
    this.work.push({ job, booking, pro });
  }

  /** Work on the same weekdays all the time. */
  addPlan(service: string, weekdays: number[], time: string, plan_frequency: string, text: string): void {
    const pro = this.#crew[findService(service).category.key];
    const plan = this.store.create(plans, this.account, {
      address_id: this.property.id,
      plan_frequency,
      formatted_plan_with_weekdays_and_times: text,
      service_type: findService(service).name,
      team: pro ? { id: pro.main_team_id, name: pro.team_name } : null,
      is_private: pro?.is_private ?? false,
    });
    for (let offset = -past; offset < future; offset++) {
      if (weekdays.includes(this.#today.plus({ days: offset }).weekday)) {
        this.addJob(service, offset, time, { plan: plan.id });
      }
    }
  }
}
