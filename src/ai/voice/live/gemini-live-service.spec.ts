import { TestBed } from '@angular/core/testing';
import type { LiveCallbacks, LiveServerMessage } from '@google/genai';
import { EphemeralTokenService } from './ephemeral-token-service';
import { GeminiLiveService } from './gemini-live-service';
import { LiveClient } from './live-client';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

/** The client here behaves as the vendor's: a failed attempt calls every callback, and an opening takes a moment. */
function setUp() {
  const attempts: ReturnType<typeof attempt>[] = [];
  const service = { refuses: false };
  const attempt = (handle: string | undefined, callbacks: LiveCallbacks) => ({
    handle,
    at: Date.now(),
    says: (message: object) => callbacks.onmessage(message as LiveServerMessage),
    drops: () => callbacks.onclose?.(new CloseEvent('close')),
    sendClientContent: vi.fn(),
    sendToolResponse: vi.fn(),
    close: vi.fn(() => callbacks.onclose?.(new CloseEvent('close'))),
  });
  async function open(_token: string, handle: string | undefined, callbacks: LiveCallbacks) {
    const session = attempt(handle, callbacks);
    attempts.push(session);
    callbacks.onopen?.();
    await new Promise((resolve) => setTimeout(resolve, 10));
    if (service.refuses) {
      callbacks.onerror?.(new ErrorEvent('error'));
      session.drops();
      throw new Error('Refused');
    }
    session.says({ sessionResumptionUpdate: { newHandle: `handle ${attempts.length}` } });
    return session;
  }
  TestBed.configureTestingModule({
    providers: [
      { provide: LiveClient, useValue: { open } },
      { provide: EphemeralTokenService, useValue: { getToken: () => Promise.resolve('token') } },
    ],
  });
  const live = TestBed.inject(GeminiLiveService);
  const errors: string[] = [];
  live.error$.subscribe((text) => errors.push(text));
  const connect = () => Promise.all([live.connect(), pass(10)]);
  return { live, attempts, service, errors, connect };
}

it('tries three times to resume, one attempt after the other, and then gives up', async () => {
  const { live, attempts, service, errors, connect } = setUp();
  await connect();
  service.refuses = true;
  const start = Date.now();
  attempts[0]!.drops();
  expect([live.isConnected(), live.isReconnecting()]).toEqual([true, true]);

  await pass(60_000);
  expect(attempts.slice(1).map(({ at, handle }) => [at - start, handle])).toEqual([
    [1000, 'handle 1'],
    [3010, 'handle 1'],
    [7020, 'handle 1'],
  ]);
  expect(errors).toEqual(['Voice connection lost']);
  expect([live.isConnected(), live.isReconnecting()]).toEqual([false, false]);
});

it('drops early tool calls except for the history, and holds answers until a resumed model may call again', async () => {
  const { live, attempts, connect } = setUp();
  const heard: unknown[] = [];
  live.toolCall$.subscribe(({ functionCalls }) => heard.push(functionCalls?.[0]?.id));
  const calls = (id: string, name: string) =>
    attempts.at(-1)!.says({ toolCall: { functionCalls: [{ id, name }] } });
  await connect();
  calls('history', 'get_conversation_history');
  await pass(4999);
  calls('early', 'send_transcript');
  await pass(1);
  calls('in time', 'send_transcript');

  attempts[0]!.drops();
  live.sendToolResponse('in time', 'send_transcript', '[PROCESSING]');
  await pass(1010 + 4999);
  calls('early again', 'check_response');
  expect(attempts[1]!.sendToolResponse).not.toHaveBeenCalled();
  await pass(1);
  expect(attempts[1]!.sendToolResponse).toHaveBeenCalledOnce();
  expect(attempts[1]!.sendClientContent).not.toHaveBeenCalled();
  expect(heard).toEqual(['history', 'in time']);
});

it('closes a session that opens after the end, and begins the next one afresh', async () => {
  const { live, attempts, connect } = setUp();
  void live.connect();
  await pass(5);
  live.disconnect();
  await connect();
  expect(attempts[0]!.close).toHaveBeenCalled();
  expect(attempts[0]!.sendClientContent).not.toHaveBeenCalled();

  attempts[1]!.drops();
  live.disconnect();
  await connect();
  await pass(60_000);
  expect(attempts.map(({ handle }) => handle)).toEqual([undefined, undefined, undefined]);
  expect(attempts[2]!.sendClientContent).toHaveBeenCalledOnce();
});
