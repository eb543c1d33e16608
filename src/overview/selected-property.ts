import { Injectable, computed, inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { GenomeService } from '~/inventory/genome-service';
import { AddressesService } from '~/properties/addresses-service';
import { ScheduleService } from '~/schedule/schedule-service';
import { LocationDataService } from './location-data-service';
import { Portfolio } from './portfolio';
import type { PropertyFacts } from './property-data';
import { PropertySelection } from './property-selection';
import { type PropertyRecords, jobsBeyondCalendar, summarize } from './property-summary';
import { together } from './together';

/** What is known of the selected property. All of it is kept by the property's id, so no other one's ever shows. */
@Injectable()
export class SelectedProperty {
  private readonly addresses = inject(AddressesService);
  private readonly schedule = inject(ScheduleService);
  private readonly genome = inject(GenomeService);
  private readonly location = inject(LocationDataService);
  private readonly property = inject(PropertySelection).property;
  private readonly issues = inject(Portfolio).issues;

  private readonly record = this.read((id) => this.addresses.summary(id));
  private readonly calendar = this.read((id) => this.schedule.calendarOf(id));
  private readonly items = this.read((id) => this.genome.roomObjects(id));
  private readonly maintenances = this.read((id) => this.genome.upcomingMaintenances(id));
  private readonly cards = this.read((id) => {
    const jobs = jobsBeyondCalendar(this.fromCalendar());
    return jobs.length ? this.schedule.jobCards(id, jobs) : null;
  });

  private readonly fromCalendar = computed<PropertyRecords>(() => {
    const days = this.calendar.data();
    return {
      summary: this.record.data(),
      jobs: days?.flatMap(({ jobs }) => jobs ?? []),
      stays: days?.flatMap(({ reservations }) => reservations ?? []),
    };
  });

  readonly summary = computed(() =>
    summarize({
      ...this.fromCalendar(),
      cards: this.cards.data(),
      issues: this.issues.data()?.filter(({ address_id }) => address_id === this.property()?.id),
      items: this.items.data(),
      maintenances: this.maintenances.data(),
    }),
  );

  /** Of an outside service. What the account has entered itself counts more. */
  private readonly house = query(() => {
    const { address1, city, add_state, zip } = this.property() ?? {};
    if (!address1 || !city || !zip) return null;
    return this.location.propertyData({ street_address: address1, city, state: add_state ?? '', zip });
  });
  readonly facts = computed<PropertyFacts>(() => {
    const property = this.property();
    const { bed_count, bath_count, living_area_sqft, lot_size_sqft, year_built, property_type } =
      property ?? {};
    const own = { living_area_sqft, lot_size_sqft, year_built, property_type };
    const entered = Object.entries({ bedrooms: bed_count, bathrooms: bath_count, ...own });
    return { ...this.house.data()?.data, ...Object.fromEntries(entered.filter(([, value]) => value)) };
  });

  readonly reads = together(
    this.record,
    this.calendar,
    this.items,
    this.maintenances,
    this.cards,
    this.issues,
  );

  private read<T>(source: (id: number) => QuerySource<T> | null): Query<T> {
    return query(() => {
      const property = this.property();
      return property && source(property.id);
    });
  }
}
