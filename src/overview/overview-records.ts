import { Injectable, computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import type { QuerySource } from '~/core/data/query-client';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { GenomeService } from '~/inventory/shared/genome-service';
import { ReportIssueService } from '~/maintenance/shared/report-issue-service';
import type { Address, AddressSummary } from '~/models/address';
import type { CalendarJob } from '~/models/calendar-job';
import type { IssueReport } from '~/models/issue-report';
import type { JobCard } from '~/models/job-card';
import type { DueMaintenance } from '~/models/maintenance-instance';
import type { ItemStock } from '~/models/room-object';
import { OnboardingDummyDataService } from '~/onboarding/shared/demo-data/onboarding-dummy-data-service';
import { AddressesService } from '~/properties/shared/addresses-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';

interface Records {
  properties(): QuerySource<Address[]>;
  jobs(id: number): QuerySource<CalendarJob[]>;
  jobCards(id: number, jobIds: readonly number[]): QuerySource<JobCard[]>;
  issueReportsAt(id: number): QuerySource<IssueReport[]>;
  summary(id: number): QuerySource<AddressSummary>;
  roomObjects(id: number): QuerySource<ItemStock[]>;
  upcomingMaintenances(id: number): QuerySource<DueMaintenance[]>;
}

/** What the Overview reads: the account's own records, or an example for people who can add their first property. */
@Injectable()
export class OverviewRecords {
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);
  private readonly schedule = inject(ScheduleService);
  private readonly reports = inject(ReportIssueService);
  private readonly addresses = inject(AddressesService);
  private readonly genome = inject(GenomeService);
  private readonly example: Records = inject(OnboardingDummyDataService);

  private readonly account: Records = {
    properties: () => this.client.properties,
    jobs: (id) => this.schedule.jobs(id),
    jobCards: (id, jobIds) => this.schedule.jobCards(id, jobIds),
    issueReportsAt: (id) => this.reports.issueReportsAt(id),
    summary: (id) => this.addresses.summary(id),
    roomObjects: (id) => this.genome.roomObjects(id),
    upcomingMaintenances: (id) => this.genome.upcomingMaintenances(id),
  };

  readonly own = query(() => (this.authState.signedIn() ? this.client.properties : null));

  readonly isExample = computed(
    () => !this.authState.signedIn() || (this.own.data()?.length === 0 && !this.viewer.isMember()),
  );
  readonly source = computed(() => (this.isExample() ? this.example : this.account));
}
