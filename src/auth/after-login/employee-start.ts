import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient } from '~/core/data/query-client';
import type { PageValues } from '~/core/navigation/page-params';
import { PastJobsService } from '~/job-history/shared/past-jobs-service';
import { AccountBillingService } from '~/payments/shared/account-billing-service';
import { ScheduleService } from '~/schedule/shared/schedule-service';

/** Finds where employees begin after a sign-in. */
@Injectable({ providedIn: 'root' })
export class EmployeeStart {
  private readonly billing = inject(AccountBillingService);
  private readonly client = inject(ClientService);
  private readonly pastJobs = inject(PastJobsService);
  private readonly queries = inject(QueryClient);
  private readonly schedule = inject(ScheduleService);

  /** The first page of an account with credit from an employer; null for all others. */
  async firstPage(): Promise<{ path: string; values?: PageValues } | null> {
    const { balance_details } = await this.queries.fetch(this.billing.balance, 0);
    if (!balance_details.at(0)?.transferred_from?.account_name) return null;
    const [property] = await this.queries.fetch(this.client.properties, 0);
    if (!property) return { path: 'add-first-property/employee' };
    const [cards, past] = await Promise.all([
      this.queries.fetch(this.schedule.cards(property.id)),
      this.queries.fetch(this.pastJobs.cleaningsHistory()),
    ]);
    return cards.length || past.length
      ? { path: 'overview' }
      : { path: 'get-started', values: { address: { id: property.id } } };
  }
}
