import { Injectable, inject } from '@angular/core';
import { PosthogService } from '~/core/analytics/posthog-service';
import { QueryClient } from '~/core/data/query-client';
import { SseService } from '~/core/events/sse-service';
import { Loading } from '~/core/loading/loading';
import { KeptPages } from '~/core/navigation/kept-pages';
import { writeCookie } from '~/core/session/cookies';
import { Handover } from '~/core/storage/handover';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { APP_THEME_FLAG } from '~/core/theme/theme-service';

/** Set by who signs out because of a broken cache: the next start says why. */
export const CACHE_ISSUE = 'wasLoggedOutDueToCacheIssue';
/** Belongs to the device, not to the account. */
const KEPT = ['vesk_theme_mode', 'vesk_theme_user_set', `posthog_variant_${APP_THEME_FLAG}`, CACHE_ISSUE];

/** Ends the session: nothing of the account stays on the device, and the application starts again. */
@Injectable({ providedIn: 'root' })
export class SignOut {
  private readonly sse = inject(SseService);
  private readonly queries = inject(QueryClient);
  private readonly pages = inject(KeptPages);
  private readonly analytics = inject(PosthogService);
  private readonly handover = inject(Handover);
  private readonly storage = inject(VeskStorage);

  @Loading()
  async signOut(): Promise<void> {
    this.sse.disconnect();
    this.queries.clear();
    this.pages.clear();
    this.analytics.reset();
    this.handover.clear();
    writeCookie('vesk_logged_in', '', new Date(0));
    const kept = KEPT.map((key) => [key, localStorage.getItem(key)] as const);
    try {
      await this.storage.clear();
    } catch (error) {
      console.error('The device store could not be emptied:', error);
    }
    // Not only in the store: it may have failed before it came to local storage.
    localStorage.clear();
    for (const [key, value] of kept) if (value !== null) localStorage.setItem(key, value);
    location.assign('/overview');
  }
}
