import { Injectable, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { DateTime } from 'luxon';
import { distinctUntilChanged, interval, map } from 'rxjs';
import { ClientService } from '~/account/client-service';
import { query } from '~/core/data/query';
import { AuthState } from '~/core/session/auth-state';
import { ReportIssueService } from '~/maintenance/report-issue-service';
import { isOpenIssue } from '~/models/issue-report';
import { ScheduleService } from '~/schedule/schedule-service';
import { type PropertyStanding, standingOf } from './property-standing';
import { together } from './together';

const MINUTE = 60_000;
const today = () => DateTime.now().toISODate();

/** All properties of the account, with where things stand at each of them today. */
@Injectable()
export class Portfolio {
  private readonly authState = inject(AuthState);
  private readonly client = inject(ClientService);
  private readonly schedule = inject(ScheduleService);
  private readonly reports = inject(ReportIssueService);

  /** The page may stay open over night. */
  readonly date = toSignal(interval(MINUTE).pipe(map(today), distinctUntilChanged()), {
    initialValue: today(),
  });

  readonly properties = query(() => (this.authState.signedIn() ? this.client.properties : null));
  readonly day = query(
    () => (this.hasProperties() ? this.schedule.calendar({ start: this.date(), end: this.date() }) : null),
    { every: () => 5 * MINUTE },
  );
  readonly issues = query(() => (this.hasProperties() ? this.reports.issueReports : null));

  readonly reads = together(this.properties, this.day, this.issues);

  readonly hasProperties = computed(() => !!this.properties.data()?.length);

  /** In the order of the account. What has not come yet is missing from them. */
  readonly standings = computed<PropertyStanding[]>(() => {
    const days = this.day.data() ?? [];
    const jobs = byProperty(days.flatMap((day) => day.jobs ?? []));
    const stays = byProperty(days.flatMap((day) => day.reservations ?? []));
    const issues = byProperty(this.issues.data()?.filter(isOpenIssue) ?? []);
    return (this.properties.data() ?? []).map((property) =>
      standingOf(property, {
        jobs: jobs.get(property.id) ?? [],
        stays: stays.get(property.id) ?? [],
        issues: issues.get(property.id) ?? [],
      }),
    );
  });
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
