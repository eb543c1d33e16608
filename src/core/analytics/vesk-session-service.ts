import { Injectable, inject } from '@angular/core';
import { environment } from '../environment/environment';
import { LoggerService } from '../events/logger-service';
import { HttpClientService } from '../http/http-client-service';
import { readCookie, writeCookie } from '../session/cookies';
import { UtilService } from '../util/util-service';
import { generateUniqueId } from '../window/generate-unique-id';
import { encodeUrlSegment } from '../util/encode-url-segment';
import { outgoingAddress } from './outgoing-address';
import { UTM_COOKIE } from './utm-service';

const SESSION = 'VeskSession';
const FIRST_URL = 'VeskSessionFirstUrl';

export interface FirstUrlViewed {
  value: string;
  viewedAt: string;
  referrer: string;
}

export interface SessionEvent {
  veskSessionId: string;
  eventType: 'PAGE_LOAD';
  metaData: string;
  pageName: string;
}

/** The visitor's long-lived id, and what sign-in tells the back end about where the visitor came from. */
@Injectable({ providedIn: 'root' })
export class VeskSessionService {
  private readonly http = inject(HttpClientService);
  private readonly logger = inject(LoggerService);
  private readonly util = inject(UtilService);

  /**
   * The first address of the visit, if the web site has left it in a cookie; otherwise the page that was opened last.
   */
  firstUrlViewed?: FirstUrlViewed;
  /** The sign-up flow that the visitor has begun. */
  onboardingFlow: string | null = null;

  configureVeskSessionCookie(): string {
    return readCookie(SESSION) || this.generateVeskSession();
  }

  /** Called with the address segments of every page that opens. */
  setfirstUrlViewed(segments: string[]): void {
    this.firstUrlViewed = this.getFirstUrlViewedFromCookie() ?? {
      value: encodeUrlSegment(outgoingAddress(segments.join('/'))),
      viewedAt: new Date().toString(),
      referrer: outgoingAddress(document.referrer),
    };
  }

  /** Reports to the session collector, if there is one. Never rejects. */
  async trackEvent(event: SessionEvent): Promise<void> {
    if (!environment.session_collector_url) return;
    try {
      const address = new URL('api/sessions', environment.session_collector_url).href;
      await this.http.post(address, { Data: await this.prepareData(event) });
    } catch (error) {
      this.logger.error(error);
    }
  }

  private generateVeskSession(): string {
    const id = generateUniqueId();
    const expires = new Date();
    expires.setFullYear(expires.getFullYear() + 10);
    writeCookie(SESSION, id, expires);
    return id;
  }

  private getFirstUrlViewedFromCookie(): FirstUrlViewed | null {
    const text = readCookie(FIRST_URL);
    if (!text) return null;
    try {
      return JSON.parse(text) as FirstUrlViewed;
    } catch {
      return null;
    }
  }

  private async prepareData(event: SessionEvent): Promise<Record<string, string>> {
    // Read before the first `await`: the visitor may go on to another page.
    const url = outgoingAddress(location.href);
    const { default: Bowser } = await import('bowser');
    const data = {
      meta_data: event.metaData,
      utm: readCookie(UTM_COOKIE) ?? '',
      vesk_session_id: event.veskSessionId,
      event_type: event.eventType,
      url,
      page_name: event.pageName,
      language: navigator.language,
      app_type: this.util.getAppType(),
      screen_resolution: `${innerWidth}x${innerHeight}`,
      browser: Bowser.parse(navigator.userAgent).browser.name ?? '',
      os: this.util.getOs(),
      user_agent: navigator.userAgent,
    };
    return Object.fromEntries(Object.entries(data).filter(([, value]) => value));
  }
}
