import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { Handover } from '~/core/storage/handover';
import { ThemeService } from '~/core/theme/theme-service';
import { NEW_CUSTOMER_PAGE } from './new-customer';

/** Reports a new customer who has come by Google or Apple, once. */
@Injectable({ providedIn: 'root' })
export class SocialSignUpReport {
  private readonly handover = inject(Handover);
  private readonly client = inject(ClientService);
  private readonly theme = inject(ThemeService);
  private readonly analytics = inject(AnalyticsService);

  async send(): Promise<void> {
    const customerId = this.handover.take<number>(NEW_CUSTOMER_PAGE);
    if (customerId === null) return;
    this.theme.saveVariantToMetadata();
    const settings = await this.client.getClientSettings().catch(() => undefined);
    const { first_name: firstName = '', last_name: lastName = '', email = '' } = settings?.profile ?? {};
    this.analytics.trackUpfluenceSignup({ customerId, firstName, lastName, email, accountType: 'social' });
  }
}
