import { Injectable, inject } from '@angular/core';
import { UtmService } from '~/core/analytics/utm-service';
import { VeskSessionService } from '~/core/analytics/vesk-session-service';
import { environment } from '~/core/environment/environment';
import { HttpClientService } from '~/core/http/http-client-service';
import type { TokenResponse } from '~/models/token-response';

/** A person for whom Google or Apple vouches. */
export interface Identity {
  provider_name: 'google' | 'apple';
  provider_token: string;
  provider_client_id: string;
  authorization_code?: string;
  first_name?: string;
  last_name?: string;
}

export type Credentials =
  | { username: string; password: string }
  /**
   * The token of a sign-in link, for one use. The token of a quote's link only works with `link_type`, and other tokens
   * only without.
   */
  | { auth_token: string; link_type?: 'quote' }
  | Identity;

/** Gets tokens from the back end, but keeps none. */
@Injectable({ providedIn: 'root' })
export class TokenService {
  private readonly http = inject(HttpClientService);
  private readonly session = inject(VeskSessionService);
  private readonly utm = inject(UtmService);

  /** The token of a person who signs in. */
  ofCustomer(credentials: Credentials, proId: number | null = null): Promise<TokenResponse> {
    const { value, viewedAt, referrer } = this.session.firstUrlViewed ?? {};
    const visit = {
      cookie: this.session.configureVeskSessionCookie(),
      referrer,
      first_url_viewed: value,
      first_url_viewed_at: viewedAt,
      onboarding_flow: this.session.onboardingFlow,
    };
    const grant = {
      ...credentials,
      client_id: environment.client_id_login,
      client_secret: environment.client_secret_login,
      scope: 'customer',
      grant_type: 'password',
    };
    // For a sign-in by Google or Apple, the back end takes no empty fields, no campaign and no pro.
    if ('provider_name' in credentials) return this.request({ ...grant, track_data: withValues(visit) });
    const campaign = 'username' in credentials && this.utm.getUtmsForAuth();
    return this.request({ ...grant, ...campaign, track_data: visit, homekeeper_id: proId });
  }

  /** The token for what needs no account yet: to create one, or to recover a password. */
  ofApplication(credentials?: Credentials, proId: number | null = null): Promise<TokenResponse> {
    return this.request({
      ...credentials,
      client_id: environment.client_id_signup,
      client_secret: environment.client_secret_signup,
      scope: 'customerflow',
      grant_type: 'client_credentials',
      homekeeper_id: proId,
    });
  }

  private request(body: object): Promise<TokenResponse> {
    return this.http.post('api/v1/token', body);
  }
}

function withValues(record: object): object {
  return Object.fromEntries(
    Object.entries(record).filter(([, value]) => value !== null && value !== undefined),
  );
}
