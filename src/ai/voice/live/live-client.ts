import { Injectable } from '@angular/core';
import type { LiveCallbacks, Session } from '@google/genai';
import { environment } from '~/core/environment/environment';
import { buildLiveConnectConfig } from './live-config';
import { LIVE_MODEL_ID } from './live-instructions';

export type LiveSession = Pick<
  Session,
  'sendRealtimeInput' | 'sendClientContent' | 'sendToolResponse' | 'close'
>;

/** The vendor's client, which is loaded with the first session. */
@Injectable({ providedIn: 'root' })
export class LiveClient {
  /** Resolves once the service has accepted the token. The callbacks are also called for an attempt that fails. */
  async open(token: string, handle: string | undefined, callbacks: LiveCallbacks): Promise<LiveSession> {
    const { GoogleGenAI } = await import('@google/genai');
    const baseUrl = environment.live_service_url;
    const client = new GoogleGenAI({
      apiKey: token,
      httpOptions: { apiVersion: 'v1alpha', ...(baseUrl && { baseUrl }) },
    });
    return client.live.connect({ model: LIVE_MODEL_ID, config: buildLiveConnectConfig(handle), callbacks });
  }
}
