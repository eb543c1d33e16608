import { Injectable, computed, inject } from '@angular/core';
import type { QuerySource } from '~/core/data/query-client';
import { Viewer } from '~/core/session/viewer';
import { translate } from '~/core/translation/translation-service';
import type { Address, AddressSummary } from '~/models/address';
import type { CalendarJob } from '~/models/calendar-job';
import type { CalendarViewDay } from '~/models/calendar-view-day';
import type { ConciergeItem } from '~/models/concierge-item';
import type { Invoice } from '~/models/invoice';
import type { IssueReport } from '~/models/issue-report';
import type { JobCard } from '~/models/job-card';
import type { LatestMessagesEntry } from '~/models/latest-messages-entry';
import type { DueMaintenance } from '~/models/maintenance-instance';
import type { Pro } from '~/models/pro';
import type { ItemStock } from '~/models/room-object';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import type { ToDoList } from '~/models/to-do-list';
import type { CalendarPeriod } from '~/schedule/shared/schedule-service';
import { type DemoKind, demoKindOf } from './demo-kind';

const overview = async () => (await import('../../demo-data/demo-overview')).demoOverview;

/** The name for all properties together, and a sentence about them. */
const HEADINGS: Record<DemoKind, { name: string; summary: string }> = {
  regular: { name: 'My Home', summary: 'Monitoring your home. Everything is running smoothly.' },
  rental: {
    name: 'All Properties',
    summary: 'Monitoring all properties. Everything is running smoothly across your portfolio.',
  },
  company: {
    name: 'All Locations',
    summary: 'Monitoring all office locations. Everything is running smoothly across your facilities.',
  },
};

/**
 * A living example for people who have no records of their own here yet. Its answers have the form of the account's
 * records, so a page shows either with the same code.
 *
 *     protected readonly properties = query(() =>
 *       this.authState.signedIn() ? this.client.properties : this.demo.properties(),
 *     );
 *
 * The records have files of their own, which load once a page asks for them.
 */
@Injectable({ providedIn: 'root' })
export class OnboardingDummyDataService {
  private readonly viewer = inject(Viewer);

  readonly kind = computed(() => demoKindOf(this.viewer));
  /** The heading of the Overview, translated. */
  readonly propertyInfoDefaults = computed(() => {
    const { name, summary } = HEADINGS[this.kind()];
    return { name: translate(name), summary: translate(summary) };
  });

  properties(): QuerySource<Address[]> {
    return this.source(['properties'], async (kind) => (await overview()).properties(kind));
  }

  /** Jobs and stays, before and after today. */
  calendar(period: CalendarPeriod): QuerySource<CalendarViewDay[]> {
    return this.source(['calendar', period], async (kind) => (await overview()).calendar(kind, period));
  }

  /** A property with its next and last job, and the number of things that wait there. */
  summary(id: number): QuerySource<AddressSummary> {
    return this.source(['summary', id], async (kind) => (await overview()).summary(kind, id));
  }

  jobs(addressId: number): QuerySource<CalendarJob[]> {
    return this.source(['jobs', addressId], async (kind) => (await overview()).jobs(kind, addressId));
  }

  jobCards(addressId: number, jobIds: readonly number[]): QuerySource<JobCard[]> {
    return this.source(['cards', addressId, jobIds.join()], async (kind) =>
      (await overview()).cards(kind, addressId, jobIds),
    );
  }

  issueReportsAt(addressId: number): QuerySource<IssueReport[]> {
    return this.source(['issues', addressId], async (kind) => (await overview()).issues(kind, addressId));
  }

  roomObjects(addressId: number): QuerySource<ItemStock[]> {
    return this.source(['items', addressId], async (kind) => (await overview()).items(kind, addressId));
  }

  upcomingMaintenances(addressId: number): QuerySource<DueMaintenance[]> {
    return this.source(['maintenances', addressId], async (kind) =>
      (await overview()).maintenances(kind, addressId),
    );
  }

  pros(): QuerySource<Pro[]> {
    return this.source(['pros'], async (kind) =>
      (await import('../../demo-data/demo-pros-at-work')).demoProsAtWork(kind),
    );
  }

  /** The newest conversation first. */
  conversations(): QuerySource<LatestMessagesEntry[]> {
    return this.source(['conversations'], async (kind) =>
      (await import('../../demo-data/demo-messages')).demoConversations(kind),
    );
  }

  /** The messages of the newest conversation, the oldest first. */
  thread(): QuerySource<SharedInboxMessage[]> {
    return this.source(['thread'], async (kind) =>
      (await import('../../demo-data/demo-messages')).demoThread(kind),
    );
  }

  bills(): QuerySource<Invoice[]> {
    return this.source(['bills'], async (kind) =>
      (await import('../../demo-data/demo-bills')).demoBills(kind),
    );
  }

  checklists(): QuerySource<ToDoList[]> {
    return this.source(['checklists'], async (kind) =>
      (await import('../../demo-data/demo-checklists')).demoChecklists(kind),
    );
  }

  /** The guests' requests for extras. */
  upsells(): QuerySource<ConciergeItem[]> {
    return this.source(['upsells'], async (kind) =>
      (await import('../../demo-data/demo-upsells')).demoUpsells(kind),
    );
  }

  private source<T>(name: unknown[], build: (kind: DemoKind) => Promise<T>): QuerySource<T> {
    const kind = this.kind();
    return { key: ['demo', kind, ...name], fetch: () => build(kind) };
  }
}
