import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import type { AccountType } from '~/models/account-type';
import type { ClientSettings } from '~/models/client-settings';
import { ClientService } from './client-service';

/** The account type, for the screens that change it. */
@Injectable({ providedIn: 'root' })
export class CustomerService {
  private readonly client = inject(ClientService);
  private readonly queries = inject(QueryClient);

  /** Straight from the back end. */
  settings(): Promise<ClientSettings> {
    return this.queries.fetch(this.client.settings, 0);
  }

  /** Prices, frequencies and menus follow the new type. */
  changeAccountType(type: AccountType): Promise<ClientSettings> {
    return this.client.saveClientSettings({ profile: { account_type: type } });
  }
}
