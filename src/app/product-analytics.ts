import { Injectable, inject } from '@angular/core';
import { ClientService } from '~/account/shared/client-service';
import { PosthogService } from '~/core/analytics/posthog-service';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { ThemeService } from '~/core/theme/theme-service';

/** Starts product analytics, and tells it who uses the application. */
@Injectable({ providedIn: 'root' })
export class ProductAnalytics {
  private readonly analytics = inject(PosthogService);
  private readonly authState = inject(AuthState);
  private readonly viewer = inject(Viewer);
  private readonly client = inject(ClientService);
  private readonly theme = inject(ThemeService);

  async start(): Promise<void> {
    // Forgets the answer of an experiment that once gave wrong ones: the device asks again.
    if (!localStorage.getItem('posthog_cache_fix_1')) {
      localStorage.removeItem('posthog_variant_residential-booking-view');
      localStorage.setItem('posthog_cache_fix_1', '1');
    }
    try {
      if (!(await this.analytics.setup())) return;
      await this.analytics.waitForFlags();
      if (this.authState.signedIn()) await this.identify();
      this.theme.reportVariantToPosthog(this.analytics);
    } finally {
      // Code that waits for the flags goes on even after a failure.
      this.analytics.completeIdentification();
    }
  }

  /** Tells product analytics who is signed in. */
  async identify(): Promise<void> {
    if (!this.viewer.accountId() || !localStorage.getItem('customer_email')) await this.fetchAccount();
    const id = this.viewer.accountId();
    const email = localStorage.getItem('customer_email');
    if (!id || !email) return;
    await this.analytics.identify(id, email, { account_type: this.viewer.accountType() ?? '' });
    this.analytics.reloadFeatureFlags();
  }

  private async fetchAccount(): Promise<void> {
    try {
      // Also stores the account on the device, for `identify`.
      await this.client.getMe(true);
    } catch (error) {
      console.error('PostHog: Failed to fetch user data for identification:', error);
    }
  }
}
