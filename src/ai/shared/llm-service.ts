import { Injectable, inject } from '@angular/core';
import { Capacitor, CapacitorHttp } from '@capacitor/core';
import { environment } from '~/core/environment/environment';
import { HttpClientService } from '~/core/http/http-client-service';
import { AuthState } from '~/core/session/auth-state';
import { WindowService } from '~/core/window/window-service';

export interface LlmSuggestRequest {
  /** The instructions. */
  systemPrompt: string;
  /** The input to work on. */
  prompt: string;
  /** A JSON Schema of the answer. */
  responseSchema: object;
  maxTokens?: number;
}

const PROXY_PATH = '/chat-api';
const ENDPOINT_PATH = '/api/autosuggest';

/**
 * Asks the platform's language model for a small structured answer. A model may miss the schema, so check what comes.
 *
 *     const { result } = await llm.suggest<{ subject: string }>({ systemPrompt, prompt, responseSchema });
 */
@Injectable({ providedIn: 'root' })
export class LlmService {
  private readonly http = inject(HttpClientService);
  private readonly authState = inject(AuthState);
  private readonly isNative = Capacitor.isNativePlatform();

  readonly apiUrl = this.baseAddress(inject(WindowService).hostname) + ENDPOINT_PATH;

  async suggest<Result>({ maxTokens, ...rest }: LlmSuggestRequest): Promise<{ result?: Partial<Result> }> {
    const request = maxTokens === undefined ? rest : { ...rest, maxTokens };
    if (!this.isNative) return this.http.ask(new URL(this.apiUrl, location.origin).href, request);

    const token = this.apiUrl.startsWith('https://') && this.authState.token();
    const { data } = await CapacitorHttp.post({
      url: this.apiUrl,
      headers: { 'Content-Type': 'application/json', ...(token && { Authorization: `Bearer ${token}` }) },
      data: request,
    });
    return data as { result?: Partial<Result> };
  }

  private baseAddress(hostname: string): string {
    const chatHost = environment.chat_host_url.replace(/\/$/, '');
    // Without a server at its own origin, the phone app needs a full address.
    if (this.isNative) return chatHost || new URL(PROXY_PATH, environment.api_url).href;
    return chatHost && !['localhost', '127.0.0.1'].includes(hostname) ? chatHost : PROXY_PATH;
  }
}
