import { Injectable, inject } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import { UtilService } from '~/core/util/util-service';

/** Removes the only card on file. Screens with a list of payment methods use `vesk-payment-method-card`. */
@Injectable({ providedIn: 'root' })
export class RemoveCardService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly util = inject(UtilService);

  async confirmRemoveCard(customerId: number, last4: string): Promise<void> {
    const answer = await this.util.showAlert('Remove card?', `**** **** **** ${last4}`, true, [
      { text: 'Cancel', role: 'cancel' },
      { text: 'Confirm', role: 'confirm' },
    ]);
    if (answer === 'confirm') await this.removeCard(customerId);
  }

  async removeCard(customerId: number): Promise<void> {
    try {
      await this.http.delete('api/v1/customer/billing/card', { customer_id: customerId });
      this.queries.invalidate(['payment-methods']);
    } catch (error) {
      await this.util.showAlert('Error', errorMessage(error), true, [{ text: 'Ok', role: 'cancel' }]);
    }
  }
}
