import { Injectable, computed, effect, inject, linkedSignal, signal } from '@angular/core';
import { type Query, query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { together } from '~/core/data/together';
import { Viewer } from '~/core/session/viewer';
import { askForPushWhen } from '~/messages/shared/ask-for-push';
import { LocationDataService } from './location-data-service';
import { OverviewMemory } from './overview-memory';
import { OverviewRecords } from './overview-records';
import { type PropertyFacts, factsOf } from './property-data';
import { type PropertyInfo, propertyInfoOf } from './property-info';
import { PropertySelection } from './property-selection';
import { type Happening, happeningsOf, timelineOf } from './timeline/timeline';

/**
 * What is known of the selected property. Each property gets a service of its own. What has not loaded yet is taken
 * from the last visit.
 */
@Injectable()
export class SelectedProperty {
  private readonly records = inject(OverviewRecords);
  private readonly memory = inject(OverviewMemory);
  private readonly location = inject(LocationDataService);
  private readonly viewer = inject(Viewer);
  private readonly selection = inject(PropertySelection);

  private readonly id = this.selection.property()?.id ?? 0;
  private readonly property = computed(() => {
    const property = this.selection.property();
    return property?.id === this.id ? property : null;
  });

  private readonly summary = this.read((id) => this.records.source().summary(id));
  private readonly jobs = this.read((id) => this.records.source().jobs(id));
  private readonly issues = this.read((id) => this.records.source().issueReportsAt(id));
  private readonly maintenances = this.read((id) => this.records.source().upcomingMaintenances(id));
  private readonly items = this.read((id) =>
    this.viewer.isRental() ? this.records.source().roomObjects(id) : null,
  );
  private readonly cards = this.read((id) => {
    const { next_job, last_job } = this.summary.data() ?? {};
    const jobIds = [next_job, last_job].flatMap((job) => job?.id ?? []);
    return jobIds.length ? this.records.source().jobCards(id, jobIds) : null;
  });
  private readonly timelineReads = together(this.jobs, this.issues, this.maintenances);
  readonly statusReads = together(this.summary, this.cards, this.items);
  readonly reads = together(this.statusReads, this.timelineReads);

  private readonly lastInfo = signal<Partial<PropertyInfo> | null>(null);
  private readonly freshInfo = computed(() =>
    propertyInfoOf({
      summary: this.summary.data(),
      cards: this.cards.pending() ? undefined : (this.cards.data() ?? []),
      items: this.items.data(),
    }),
  );
  readonly info = computed(() => ({ ...this.lastInfo(), ...this.freshInfo() }));

  private readonly lastHappenings = signal<Happening[] | null>(null);
  private readonly happenings = computed(() =>
    happeningsOf({
      jobs: this.jobs.data(),
      issues: this.issues.data(),
      maintenances: this.maintenances.data(),
    }),
  );
  /** Null while nothing is known. */
  readonly timeline = computed(() => {
    const last = hasCome(this.timelineReads) ? null : this.lastHappenings();
    const known = last ?? (this.timelineReads.pending() ? null : this.happenings());
    return known && timelineOf(known, this.property()?.timezone);
  });

  readonly accessNotes = computed(() => this.summary.data()?.home_access ?? '');

  readonly place = query(() => {
    const { zip } = this.property() ?? {};
    return zip ? this.location.locationData(zip) : null;
  });
  readonly codes = query(() => {
    const { zip } = this.property() ?? {};
    return zip ? this.location.propertyCodes(zip) : null;
  });

  private readonly house = query(() => {
    const { address1, city, add_state, zip } = this.property() ?? {};
    if (!address1 || !city || !zip) return null;
    return this.location.propertyData({ street_address: address1, city, state: add_state ?? '', zip });
  });
  /** Whether details were saved on this device. Then no outside facts fill gaps: what was emptied stays empty. */
  private readonly hasOwnFacts = signal(false);
  /** Saved details show until the property has been read again. */
  private readonly shownFacts = linkedSignal(() =>
    factsOf(this.property(), this.hasOwnFacts() ? undefined : this.house.data()?.data),
  );
  readonly facts = this.shownFacts.asReadonly();

  constructor() {
    if (this.records.isExample()) return;
    askForPushWhen(() => Boolean(this.summary.data()?.next_job));
    const { memory, id } = this;
    void memory.recall('dashboard_propertyInfo_', id).then((info) => this.lastInfo.set(info));
    void memory.recall('dashboard_timeline_', id).then((last) => this.lastHappenings.set(last));
    void memory.recall('dashboard_ownDetails_', id).then((isOwn) => isOwn && this.hasOwnFacts.set(true));
    effect(() => {
      if (this.property() && hasCome(this.statusReads))
        memory.keep('dashboard_propertyInfo_', id, this.freshInfo());
    });
    effect(() => {
      if (this.property() && hasCome(this.timelineReads))
        memory.keep('dashboard_timeline_', id, this.happenings());
    });
  }

  showSaved(facts: PropertyFacts): void {
    this.memory.keep('dashboard_ownDetails_', this.id, true);
    this.hasOwnFacts.set(true);
    this.shownFacts.set(facts);
  }

  private read<T>(source: (id: number) => QuerySource<T> | null): Query<T> {
    return query(() => this.property() && source(this.id));
  }
}

function hasCome(reads: Query<unknown>): boolean {
  return !reads.pending() && !reads.error();
}
