import { inject, Injectable } from '@angular/core';
import { HttpClientService } from '~/core/http/http-client-service';
import { buildLiveTokenConfig } from './live-config';

@Injectable({ providedIn: 'root' })
export class EphemeralTokenService {
  private readonly http = inject(HttpClientService);

  /** A short-lived key to the live speech service. Never log it. */
  async getToken(): Promise<string> {
    const { token } = await this.http.ask<{ token: string }>('api/v1/customer/ephemeral-tokens/gemini', {
      config: buildLiveTokenConfig(),
    });
    return token;
  }
}
