import { computed, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import type { JobCard } from '~/models/job-card';
import { requestState } from '../../pro-request/request-state';
import { ScheduleService } from '../schedule-service';

/** The parameters of the pages about a pro request. */
export interface PendingProRequestParams {
  availabilityRequestId: number;
  addressId: number;
}

export function findProRequestCard(cards: readonly JobCard[] | undefined, id: number): JobCard | undefined {
  return cards?.find(({ template_data }) => template_data.availability_request?.id === id);
}

/** The id of a request for which the pro has proposed other times. */
export function findCounteredId(cards: readonly JobCard[]): number | undefined {
  return cards.find((card) => requestState(card) === 'countered')?.template_data.availability_request?.id;
}

/** The request for which the page was opened. Create it where `inject()` works. */
export class OpenedProRequest {
  private readonly client = inject(ClientService);
  private readonly schedule = inject(ScheduleService);
  private readonly values = inject(PageParams).all() as Partial<PendingProRequestParams>;

  readonly id = Number(this.values.availabilityRequestId);
  readonly addressId = Number(this.values.addressId);

  // Always read anew, since the pro may have answered a moment ago.
  readonly cards = query(() =>
    this.addressId ? { ...this.schedule.fullCards(this.addressId), age: 0 } : null,
  );
  readonly card = computed(() => findProRequestCard(this.cards.data(), this.id));
  private readonly properties = query(() => this.client.properties);
  readonly addressName = computed(() => {
    const property = this.properties.data()?.find(({ id }) => id === this.addressId);
    return property?.address_name || property?.address1;
  });
  /** Whether the cards are read. A request that is missing then is gone. */
  readonly isSettled = computed(() => !this.addressId || (!!this.cards.data() && !this.cards.fetching()));
}
