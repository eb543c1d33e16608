import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { KeptPages } from '~/core/navigation/kept-pages';
import { Viewer } from '~/core/session/viewer';
import type { AccountType } from '~/models/account-type';
import type { ClientSettings } from '~/models/client-settings';
import { ClientService } from '../shared/client-service';
import { MeService } from '../shared/me-service';

/** Changes what the account is used for. Menus, prices and flows depend on this. */
@Injectable({ providedIn: 'root' })
export class AccountTypeService {
  private readonly client = inject(ClientService);
  private readonly me = inject(MeService);
  private readonly viewer = inject(Viewer);
  private readonly keptPages = inject(KeptPages);
  private readonly queries = inject(QueryClient);

  /** Without `feature_flag` the mode stays as it is. */
  async changeAccountType(
    account_type: AccountType,
    feature_flag?: ClientSettings['feature_flag'],
  ): Promise<void> {
    const former = this.viewer.accountType();
    const { profile } = await this.client.saveClientSettings({
      profile: { account_type },
      ...(feature_flag && { feature_flag }),
    });
    if (profile.account_type !== former) {
      this.keptPages.clear();
      this.queries.reset();
    }
    // Ignores a failed read: the type is already saved.
    await this.me.load(true).catch(() => undefined);
  }
}
