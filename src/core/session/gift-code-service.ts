import { Injectable, inject } from '@angular/core';
import { HttpClientService } from '../http/http-client-service';

@Injectable({ providedIn: 'root' })
export class GiftCodeService {
  private readonly http = inject(HttpClientService);

  /** Adds the credit of a gift code to the account. */
  saveGiftCard(body: { gift_code: string }): Promise<unknown> {
    return this.http.post('api/v1/customer/billing/gift/redeem', body);
  }
}
