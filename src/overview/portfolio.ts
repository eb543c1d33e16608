import { Injectable, computed, effect, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { distinctUntilChanged, interval, map } from 'rxjs';
import { isoDay } from '~/core/format/days';
import { query } from '~/core/data/query';
import { together } from '~/core/data/together';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { isOpenIssue } from '~/models/issue-report';
import { OverviewRecords } from './overview-records';
import { type ListedProperty, type PropertyStanding, standingOf } from './property-standing';

const MINUTE = 60_000;
/** Up to how many properties a line also says what comes next. */
const FEW = 50;

/** Without the door codes and passwords that come with a property. */
const REMEMBERED = 'overview.properties';

/** All properties, with where things stand at each of them today. */
@Injectable()
export class Portfolio {
  private readonly records = inject(OverviewRecords);
  private readonly storage = inject(VeskStorage);

  /** The page may stay open over night. */
  readonly date = toSignal(
    interval(MINUTE).pipe(
      map(() => isoDay()),
      distinctUntilChanged(),
    ),
    {
      initialValue: isoDay(),
    },
  );

  readonly properties = query(() => this.records.source().properties());
  private readonly day = query(
    () => this.records.source().calendar({ start: this.date(), end: this.date() }),
    { every: () => 5 * MINUTE },
  );
  /** The week to come, for who can take it in. */
  private readonly coming = query(() => {
    const count = this.properties.data()?.length ?? Infinity;
    this.date();
    return count > FEW ? null : this.records.source().calendar({ start: isoDay(1), end: isoDay(7) });
  });
  readonly issues = query(() => this.records.source().issueReports());
  readonly reads = together(this.properties, this.day, this.issues);

  /** Today, and the week to come where it is known. */
  readonly days = computed(() => [...(this.day.data() ?? []), ...(this.coming.data() ?? [])]);

  /** From the last visit: on a slow line there is something to see at once. */
  private readonly remembered = signal<ListedProperty[]>([]);

  /** In the order of the account. What has not come yet is missing from them. */
  readonly standings = computed<PropertyStanding[]>(() => {
    const today = this.day.data() ?? [];
    const jobs = byProperty(today.flatMap((day) => day.jobs ?? []));
    const stays = byProperty(today.flatMap((day) => day.reservations ?? []));
    const coming = byProperty(this.coming.data()?.flatMap((day) => day.jobs ?? []) ?? []);
    const issues = byProperty(this.issues.data()?.filter(isOpenIssue) ?? []);
    const properties = this.properties.data() ?? (this.records.isExample() ? [] : this.remembered());
    return properties.map((property) =>
      standingOf(property, {
        jobs: jobs.get(property.id) ?? [],
        stays: stays.get(property.id) ?? [],
        coming: coming.get(property.id) ?? [],
        issues: issues.get(property.id) ?? [],
      }),
    );
  });

  constructor() {
    void this.storage
      .retrieve<ListedProperty[]>(REMEMBERED)
      .then((properties) => this.remembered.set(properties ?? []));
    effect(() => {
      const properties = this.properties.data();
      if (properties && !this.records.isExample()) void this.storage.save(REMEMBERED, properties.map(listed));
    });
  }
}

function listed(property: ListedProperty): ListedProperty {
  const { id, address_name, address1, address2, city, latitude, longitude, color } = property;
  return { id, address_name, address1, address2, city, latitude, longitude, color };
}

function byProperty<T extends { address_id: number | null }>(records: T[]): Map<number | null, T[]> {
  const groups = new Map<number | null, T[]>();
  for (const record of records) {
    const group = groups.get(record.address_id);
    if (group) group.push(record);
    else groups.set(record.address_id, [record]);
  }
  return groups;
}
