import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { Viewer } from '~/core/session/viewer';

/** The switch for the account's developer features. */
@Injectable({ providedIn: 'root' })
export class DevelopersService {
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);
  private readonly viewer = inject(Viewer);

  readonly isEnabled: QuerySource<boolean> = {
    key: ['customers', 'developer'],
    fetch: async () => (await this.client.getCustomerInfo(await this.accountId())).developer === true,
  };

  async enable(): Promise<void> {
    await this.client.updateCustomer({ customer: { developer: true } }, await this.accountId());
  }

  private async accountId(): Promise<number> {
    return this.viewer.accountId() ?? (await this.queries.fetch(this.client.me)).customer_account.id;
  }
}
