import { Injectable, inject } from '@angular/core';
import { PosthogService } from '../analytics/posthog-service';
import { QueryClient } from '../data/query-client';
import { SseService } from '../events/sse-service';
import { KeptPages } from '../navigation/kept-pages';
import { Handover } from '../storage/handover';
import { VeskStorage } from '../storage/vesk-storage';
import { APP_THEME_FLAG } from '../theme/theme-service';
import { AuthState } from './auth-state';
import { Viewer } from './viewer';

/** Keys that belong to the device, not to the account. */
const DEVICE_KEYS = ['vesk_theme_mode', 'vesk_theme_user_set', `posthog_variant_${APP_THEME_FLAG}`];

/** Removes what an account leaves on the device and in the running application. */
@Injectable({ providedIn: 'root' })
export class AccountTraces {
  private readonly authState = inject(AuthState);
  private readonly sse = inject(SseService);
  private readonly queries = inject(QueryClient);
  private readonly pages = inject(KeptPages);
  private readonly analytics = inject(PosthogService);
  private readonly handover = inject(Handover);
  private readonly storage = inject(VeskStorage);
  private readonly viewer = inject(Viewer);

  /**
   * Removes the account's data, sign-in included, but keeps the local-storage keys in `kept`. Pages and services may
   * still hold some data, so a new document has to follow.
   */
  async remove(kept: readonly string[] = []): Promise<void> {
    this.authState.endAccount();
    this.sse.disconnect();
    this.queries.clear();
    this.pages.clear();
    this.analytics.reset();
    this.handover.clear();
    const values = [...DEVICE_KEYS, ...kept].map((key) => [key, localStorage.getItem(key)] as const);
    try {
      await this.storage.clear();
    } catch (error) {
      console.error('The device store could not be emptied:', error);
    }
    // Empties local storage, too: the store's own `clear` may have failed before.
    localStorage.clear();
    for (const [key, value] of values) if (value !== null) localStorage.setItem(key, value);
    this.viewer.refresh();
    // Reloads if a step back shows this document again, from the browser's memory and with the account.
    window.addEventListener('pageshow', ({ persisted }) => {
      if (persisted) location.reload();
    });
  }
}
