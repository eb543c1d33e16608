import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { environment } from '~/core/environment/environment';
import { provideHttp } from '~/core/http/http-providers';
import { AuthState } from '~/core/session/auth-state';
import { WindowService } from '~/core/window/window-service';
import { LlmService } from './llm-service';

const request = { systemPrompt: 'Be brief.', prompt: 'Hello', responseSchema: {} };

function service(chat_host_url: string, hostname: string): LlmService {
  Object.assign(environment, { chat_host_url });
  TestBed.configureTestingModule({
    providers: [
      provideHttp(),
      provideHttpClientTesting(),
      { provide: WindowService, useValue: { hostname } },
    ],
  });
  TestBed.inject(AuthState).store('abc', 'Bearer');
  return TestBed.inject(LlmService);
}

afterEach(() => {
  Object.assign(environment, { chat_host_url: '' });
  localStorage.clear();
  vi.restoreAllMocks();
});

it.each([
  ['https://chat.example/', 'app.example', 'https://chat.example', null],
  ['https://chat.example', '127.0.0.1', `${location.origin}/chat-api`, 'Bearer abc'],
  ['', 'app.example', `${location.origin}/chat-api`, 'Bearer abc'],
])('with the chat host "%s", a browser on %s asks %s', async (host, hostname, base, authorization) => {
  const answer = service(host, hostname).suggest({ ...request, maxTokens: undefined });
  const call = TestBed.inject(HttpTestingController).expectOne(`${base}/api/autosuggest`);
  expect(call.request.headers.get('Authorization')).toBe(authorization);
  expect(JSON.parse(call.request.body as string)).toEqual(request);
  call.flush({ result: { subject: 'Hello' } });
  expect(await answer).toEqual({ result: { subject: 'Hello' } });
});

it.each([
  ['https://chat.example', 'Bearer abc'],
  ['http://chat.example', null],
])('the phone app asks %s itself, with the token over https only', async (host, authorization) => {
  vi.spyOn(Capacitor, 'isNativePlatform').mockReturnValue(true);
  const fetch = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({ result: {} }));
  expect(await service(host, 'localhost').suggest(request)).toEqual({ result: {} });
  const [address, options] = fetch.mock.calls[0] ?? [];
  expect(address).toBe(`${host}/api/autosuggest`);
  expect(new Headers(options?.headers).get('Authorization')).toBe(authorization);
});
