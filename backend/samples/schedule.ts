import { at } from '../clock.ts';
import { cancelJob } from '../jobs/cancelling.ts';
import type { Order, Work } from '../jobs/new-jobs.ts';
import { addReservation } from '../outside/guests.ts';
import { plans, type Frequency } from '../records/plan.ts';
import type { Pro } from '../records/pro.ts';
import { findService } from '../records/service.ts';
import { named, Sample } from '../sample.ts';
import type { Stored } from '../store.ts';
import { sampleAccounts } from './account.ts';
import { Place } from './place.ts';
import { sampleProperties } from './properties.ts';
import { samplePros } from './pros.ts';

/** How many days the sample schedule reaches into the past and the future. */
const past = 45;
const future = 75;

const cleaning = 'regular_cleaning.two_and_a_half_hours';

/** The everyday work at each property, by the property's name. Past work was reported as done. */
export const sampleSchedule = new Sample((context) => {
  const { rental, regular, company } = context.need(sampleAccounts);
  const properties = context.need(sampleProperties);
  const team = context.need(samplePros);

  const { rosa, jamal, hana, elena } = team.rental;
  const rentals = named(properties.rental, (property, index) => {
    const routine = new Routine(new Place(context, rental.account_id, property));
    if (property.city === 'Austin') routine.addStays(index, hana);
    else routine.addStays(index, rosa, jamal);
    return routine;
  });
  const pools = [
    [rentals.northParkBungalow, '09:00', '9:00am'],
    [rentals.southCongressCasa, '13:00', '1:00pm'],
  ] as const;
  for (const [routine, time, text] of pools) {
    routine.addPlan(
      'pool_cleaning.one_hour',
      elena,
      [2],
      time,
      'every_week',
      `Every week on Tuesday at ${text}`,
    );
  }

  const home = new Routine(new Place(context, regular.account_id, properties.regular.home));
  home.addPlan(cleaning, team.regular.amara, [4], '10:00', 'every_week', 'Every week on Thursday at 10:00am');

  const { victor } = team.company;
  const offices = named(
    properties.company,
    (office) => new Routine(new Place(context, company.account_id, office)),
  );
  offices.mainOffice.addPlan(
    'regular_cleaning.four_hours',
    victor,
    [1, 2, 3, 4, 5],
    '18:00',
    'every_day',
    'Monday to Friday at 6:00pm',
  );
  offices.studio.addPlan(
    'regular_cleaning.one_hour',
    victor,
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

class Routine {
  readonly work: (Work & { pro: Stored<Pro> })[] = [];
  readonly #place: Place;

  constructor(place: Place) {
    this.#place = place;
  }

  /** Adds stays, with a cleaning on each day when guests leave. Every property has its own pattern. */
  addStays(index: number, cleaner: Stored<Pro>, launderer?: Stored<Pro>): void {
    const place = this.#place;
    for (let stay = 0, arrival = -past + (index % 4); arrival < future; stay++) {
      const guests = 1 + ((index + stay) % 5);
      const departure = arrival + 2 + ((index + stay * 3) % 4);
      addReservation(place.backEnd, place.account, {
        address_id: place.property.id,
        check_in_date: place.day(arrival),
        check_out_date: place.day(departure),
        total_guests: guests,
        total_adults: Math.min(guests, 2),
        total_children: Math.max(guests - 2, 0),
        total_infants: 0,
        total_pets: stay % 6 === 5 ? 1 : 0,
        ...(index % 4 === 3 && { source_type_name: 'Add Manually', source_data: null }),
      });
      const next = departure + ((index + stay) % 3);
      const free_time = { from: `${place.day(departure)}T11:00`, until: `${place.day(next)}T16:00` };
      const order = { free_time, price: 9500 };
      if ((index * 7 + stay) % 23 === 5) this.#addCancelled(cleaner, departure, order);
      else this.#add(cleaning, cleaner, departure, '11:00', order);
      if (launderer && stay % 5 === 3)
        this.#add('laundry.one_hour', launderer, departure, '12:00', { free_time });
      arrival = next;
    }
  }

  /** Adds work that is always done on the same weekdays. */
  addPlan(
    service: string,
    pro: Stored<Pro>,
    weekdays: number[],
    time: string,
    plan_frequency: Frequency,
    text: string,
  ): void {
    const { backEnd, account, property, now } = this.#place;
    const next = weekdays.map((weekday) => future + ((weekday - now.plus({ days: future }).weekday + 7) % 7));
    const { id: plan_id } = backEnd.store.create(plans, account, {
      address_id: property.id,
      state: 'active',
      plan_frequency,
      formatted_plan_with_weekdays_and_times: text,
      service_type: findService(service).name,
      team: { id: pro.main_team_id, name: pro.team_name, owner: { id: pro.id } },
      is_private: pro.is_private,
      next: {
        starts: next.map((offset) => ({ date: this.#place.day(offset), time, homekeeper_ids: [pro.id] })),
        days: 7,
      },
    });
    for (let offset = -past; offset < future; offset++) {
      if (weekdays.includes(now.plus({ days: offset }).weekday))
        this.#add(service, pro, offset, time, { plan_id, price: 8500 });
    }
  }

  #add(service: string, pro: Stored<Pro>, offset: number, time: string, order: Partial<Order>): void {
    const { job, booking } = this.#place.book(service, offset, time, [pro], order);
    this.work.push({ job: offset > 0 ? job : this.#place.report(job), booking, pro });
  }

  #addCancelled(pro: Stored<Pro>, offset: number, order: Partial<Order>): void {
    const { backEnd, account } = this.#place;
    const { job, booking } = this.#place.book(cleaning, offset, '11:00', [pro], order);
    this.work.push({
      job: at(booking.created_at, () => cancelJob(backEnd, account, { job_id: job.id })),
      booking,
      pro,
    });
  }
}
