import { Injectable, inject } from '@angular/core';
import { AnalyticsService } from '~/core/analytics/analytics-service';
import { outgoingAddress } from '~/core/analytics/outgoing-address';
import { PosthogService } from '~/core/analytics/posthog-service';
import { VeskSessionService } from '~/core/analytics/vesk-session-service';

/** Reports the opened pages to product analytics and to the visitor's session. */
@Injectable({ providedIn: 'root' })
export class PageLog {
  private readonly analytics = inject(PosthogService);
  private readonly advertising = inject(AnalyticsService);
  private readonly session = inject(VeskSessionService);

  private hasFirst = false;

  note(address: string, title: string): void {
    if (!this.hasFirst) this.advertising.trackPageLoad();
    this.hasFirst = true;
    const [path = ''] = address.split('?');
    this.session.setfirstUrlViewed(path.split('/').filter(Boolean));
    void this.session.trackEvent({
      veskSessionId: this.session.configureVeskSessionCookie(),
      eventType: 'PAGE_LOAD',
      metaData: '',
      pageName: title,
    });
    this.analytics.screen(outgoingAddress(address));
  }
}
