import { Injectable, inject } from '@angular/core';
import { HttpClientService } from '../http/http-client-service';
import { AuthState } from '../session/auth-state';
import { readCookie, writeCookie } from '../session/cookies';

/** The platform's web site reads this cookie, too. */
export const UTM_COOKIE = '__utmzvesk';
const DAYS_KEPT = 90;

const TAGS = ['utm_source', 'utm_medium', 'utm_campaign', 'utm_term', 'utm_content'] as const;
type Tags = Partial<Record<(typeof TAGS)[number], string>>;

export interface UtmValues extends Tags {
  /** When the first tag was seen, in ISO form. */
  date_added_to_cookie?: string;
}

/** Remembers which campaign brought a visitor, for a later sign-up or sign-in. */
@Injectable({ providedIn: 'root' })
export class UtmService {
  private readonly http = inject(HttpClientService);
  private readonly authState = inject(AuthState);
  private captured = '';

  /** Called with the address of every page that opens. */
  captureUtmsFromUrl(address: string): void {
    const query = new URLSearchParams(address.split(/[?#]/)[1]);
    const tags: Tags = {};
    for (const name of TAGS) {
      const value = query.get(name);
      if (value) tags[name] = value;
    }
    if (!Object.keys(tags).length) return;
    // Skips known tags, as after a step back. After a sign-in they count anew: the account has not heard of them yet.
    const isSignedIn = this.authState.signedIn();
    const arrival = JSON.stringify([tags, isSignedIn]);
    if (arrival === this.captured) return;
    this.captured = arrival;
    this.saveUtmsToCookie(tags);
    if (isSignedIn) void this.saveUtmsToBackend(tags);
  }

  /** The tags to send with a sign-in by password. */
  getUtmsForAuth(): Required<UtmValues> {
    const known = this.getUtmsFromCookie();
    const tags = Object.fromEntries(TAGS.map((name) => [name, known[name] ?? ''])) as Required<Tags>;
    return { ...tags, date_added_to_cookie: known.date_added_to_cookie ?? '' };
  }

  /** After a sign-in by password, stores the tags on the device, each under its own name. */
  copyToLocalStorage(): void {
    const known = this.getUtmsFromCookie();
    for (const name of TAGS) if (known[name]) localStorage.setItem(name, known[name]);
  }

  private getUtmsFromCookie(): UtmValues {
    try {
      const record = JSON.parse(readCookie(UTM_COOKIE) || '{}') as UtmValues & Record<string, string>;
      // The field names of an earlier version.
      const { source, dateTime } = record;
      return source && !record.utm_source ? { utm_source: source, date_added_to_cookie: dateTime } : record;
    } catch {
      return {};
    }
  }

  private saveUtmsToCookie(tags: Tags): void {
    const known = this.getUtmsFromCookie();
    const now = new Date();
    const values = {
      ...known,
      ...tags,
      date_added_to_cookie: known.date_added_to_cookie ?? now.toISOString(),
    };
    now.setDate(now.getDate() + DAYS_KEPT);
    writeCookie(UTM_COOKIE, JSON.stringify(values), now);
  }

  private async saveUtmsToBackend(tags: Tags): Promise<void> {
    const utm_trackings = Object.entries(tags).map(([key, value]) => ({ key, value }));
    const body = { utm_trackings, tracked_at: new Date().toISOString() };
    await this.http
      .post('api/v1/customer/utm-trackings', body)
      .catch((error: unknown) => console.error('The campaign could not be reported:', error));
  }
}
