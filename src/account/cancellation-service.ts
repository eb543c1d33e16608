import { Injectable, inject } from '@angular/core';
import { addressQueryKeys } from '~/core/data/address-query-keys';
import { QueryClient } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { HttpClientService } from '~/core/http/http-client-service';

/** Ends all plans, or the account. */
@Injectable({ providedIn: 'root' })
export class CancellationService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);

  /** Whether the account can be deleted: not while money is on its way or owed. */
  cancelAccountCheck(): Promise<{ valid: boolean }> {
    return this.http.get('api/v1/customer/cancel-account-check');
  }

  async cancelAccount(): Promise<void> {
    await this.http.delete('api/v1/customer/cancel-account');
  }

  /**
   * If a cancellation fee can't be charged, the account owes it. With `must_pay_fees`, the call then fails instead,
   * and all jobs stay.
   */
  async cancelAllCleanings(options: { must_pay_fees?: true } = {}): Promise<void> {
    await this.http.delete(api`api/v1/customer/plans/cancel-all?${options}`);
    this.queries.invalidate(['schedule'], addressQueryKeys.all, ...MONEY);
  }

  /** Asks the back end each time: the cached account record doesn't hold this. */
  async alreadyCancelledCleaningWithin24hours(): Promise<boolean> {
    const record = await this.http.get<{ already_cancelled_cleaning_within_24hours?: boolean }>(
      'api/v1/customer/me?includes=already_cancelled_cleaning_within_24hours',
    );
    return !!record.already_cancelled_cleaning_within_24hours;
  }
}
