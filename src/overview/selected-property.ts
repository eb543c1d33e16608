import { Injectable, computed, inject } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { isoDay } from '~/core/format/days';
import { type CalendarPeriod, ScheduleService } from '~/schedule/schedule-service';
import { LocationDataService } from './location-data-service';
import { OverviewRecords } from './overview-records';
import { Portfolio } from './portfolio';
import type { PropertyFacts } from './property-data';
import { PropertySelection } from './property-selection';
import { jobsBeyondCalendar, summarize } from './property-summary';

/** What is known of the selected property. All of it is kept by the property's id, so no other one's ever shows. */
@Injectable()
export class SelectedProperty {
  private readonly records = inject(OverviewRecords);
  private readonly schedule = inject(ScheduleService);
  private readonly location = inject(LocationDataService);
  private readonly property = inject(PropertySelection).property;
  private readonly portfolio = inject(Portfolio);

  private readonly record = this.read((id) => this.records.source().summary(id));
  private readonly calendar = this.read((id) => this.records.source().calendar(periodOf(id)));
  private readonly items = this.read((id) => this.records.source().roomObjects(id));
  private readonly maintenances = this.read((id) => this.records.source().upcomingMaintenances(id));
  private readonly cards = this.read((id) => {
    const jobs = this.calendar.data() ? jobsBeyondCalendar(this.fromCalendar()) : [];
    return jobs.length ? this.schedule.jobCards(id, jobs) : null;
  });
  readonly reads = together(
    this.record,
    this.calendar,
    this.items,
    this.maintenances,
    this.cards,
    this.portfolio.issues,
  );

  /** Until its own calendar has come, what all properties' has of it. */
  private readonly fromCalendar = computed(() => {
    const days = this.calendar.data() ?? this.portfolio.days();
    return {
      summary: this.record.data(),
      jobs: days.flatMap(({ jobs }) => jobs ?? []).filter(this.isHere),
      stays: days.flatMap(({ reservations }) => reservations ?? []).filter(this.isHere),
    };
  });

  readonly summary = computed(() =>
    summarize({
      ...this.fromCalendar(),
      isComplete: !this.reads.pending() && !this.reads.error(),
      cards: this.cards.data() ?? [],
      issues: this.portfolio.issues.data()?.filter(this.isHere) ?? [],
      items: this.items.data() ?? [],
      maintenances: this.maintenances.data() ?? [],
    }),
  );

  readonly place = query(() => {
    const { zip } = this.property() ?? {};
    return zip ? this.location.locationData(zip) : null;
  });
  readonly codes = query(() => {
    const { zip } = this.property() ?? {};
    return zip ? this.location.propertyCodes(zip) : null;
  });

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

  private readonly isHere = ({ address_id }: { address_id: number | null }) =>
    address_id === this.property()?.id;

  private read<T>(source: (id: number) => QuerySource<T> | null): Query<T> {
    return query(() => {
      const property = this.property();
      return property && source(property.id);
    });
  }
}

/** From a week ago until a month from now. */
function periodOf(addressId: number): CalendarPeriod {
  return { start: isoDay(-7), end: isoDay(30), addressIds: [addressId] };
}
