import { computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject } from 'rxjs';
import type { ChatMessage } from '~/concierge/shared/chat-session';
import { ChatConversation } from '../chat/conversation/chat-conversation';
import { PendingAnswer } from '../chat/conversation/pending-answer';
import { OpenConversation } from '../chat/open-conversation';
import { AgentAnswers } from './agent-answers';
import { Camera } from './devices/camera';
import { GeminiLiveService } from './live/gemini-live-service';
import { APOLOGY, SEE_THE_CHAT } from './model-texts';
import { VoiceExchange } from './voice-exchange';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const message = (id: number, content: string): ChatMessage => ({ id, role: 'ai', content, attachments: [] });

function setUp() {
  const selectedSessionId = signal(1);
  const open = {
    selectedSessionId,
    selectedMessages: signal([message(1, 'An old answer')]),
    item: { data: computed(() => ({ id: selectedSessionId() })), fetching: signal(false) },
    isEscalated: signal(false),
    isSseConnected: signal(true),
    isAgentProcessing: signal(false),
    refetchMessages: vi.fn(),
  };
  const send = vi.fn((_text: string) => Promise.resolve(true));
  const live = { transcription$: new Subject<string>(), acceptsCalls: signal(true), sendText: vi.fn() };
  const isVideoOn = signal(false);
  TestBed.configureTestingModule({
    providers: [
      AgentAnswers,
      VoiceExchange,
      { provide: OpenConversation, useValue: open },
      { provide: ChatConversation, useValue: { send, sent: new Subject(), chosen: new Subject() } },
      { provide: PendingAnswer, useValue: { clear: vi.fn() } },
      { provide: GeminiLiveService, useValue: live },
      { provide: Camera, useValue: { isVideoOn } },
    ],
  });
  const exchange = TestBed.inject(VoiceExchange);
  TestBed.tick();
  const agentWrites = (content: string) => {
    open.selectedMessages.update((all) => [...all, message(all.length + 1, content)]);
    TestBed.tick();
  };
  return { exchange, open, send, live, isVideoOn, agentWrites };
}

/** The answer, and how many ms it took. */
async function timed(call: Promise<string>): Promise<[string, number]> {
  const start = Date.now();
  let result: [string, number] | undefined;
  void call.then((answer) => (result = [answer, Date.now() - start]));
  await vi.advanceTimersByTimeAsync(0);
  for (let second = 0; !result && second < 10; second++) await vi.advanceTimersByTimeAsync(1000);
  return result!;
}

it.each([
  ['Your pro  (https://a.example/p/1) comes.\n\nOn Monday.', 'Your pro () comes. On Monday.'],
  ['http://a.example/only', SEE_THE_CHAT],
])('speaks an answer that comes before the message is confirmed: %j', async (written, spoken) => {
  const { exchange, send, agentWrites } = setUp();
  send.mockImplementation(() => (agentWrites(written), new Promise(() => undefined)));
  expect(exchange.mayBeHeard).toBe(false);
  expect(await timed(exchange.sendTranscript({ transcript: 'Who comes?' }))).toEqual([spoken, 0]);
  expect(exchange.mayBeHeard).toBe(true);
});

it('lets the model wait longer each time, and apologises after a minute', async () => {
  const { exchange } = setUp();
  const answers = [await timed(exchange.sendTranscript({ transcript: 'Hello' }))];
  while (answers.length < 11) answers.push(await timed(exchange.checkResponse()));
  expect(answers.slice(0, 5)).toEqual([4000, 3000, 5000, 6000, 6000].map((ms) => ['[PROCESSING]', ms]));
  expect(answers.at(-1)![0]).toBe(APOLOGY);
});

it('apologises at once if the message cannot be sent', async () => {
  const { exchange, send } = setUp();
  send.mockResolvedValue(false);
  expect(await timed(exchange.sendTranscript({ transcript: 'Hello' }))).toEqual([APOLOGY, 0]);
});

it('polls while live events are down, and apologises when the agent stops without a word', async () => {
  const { exchange, open } = setUp();
  open.isSseConnected.set(false);
  open.refetchMessages.mockImplementation(() => {
    open.isAgentProcessing.update((isProcessing) => !isProcessing);
    open.selectedMessages.update((all) => [...all]);
    TestBed.tick();
  });
  expect(await timed(exchange.sendTranscript({ transcript: 'Hello' }))).toEqual([APOLOGY, 2000]);
});

it.each([
  { heard: ' Heard ', args: { transcript: 'Given' }, video: false, sent: ['Heard'] },
  { heard: '', args: { transcript: 'Look' }, video: true, sent: ['[Video mode enabled] Look'] },
  {
    heard: 'Look',
    args: { video_observation: 'A sink' },
    video: true,
    sent: ['[Video context: A sink] Look'],
  },
  { heard: '', args: { transcript: '[User context] User name: Ada.' }, video: false, sent: [] },
  { heard: '', args: {}, video: true, sent: [] },
])('sends $sent to the chat', async ({ heard, args, video, sent }) => {
  const { exchange, send, live, isVideoOn } = setUp();
  isVideoOn.set(video);
  live.transcription$.next(heard);
  await timed(exchange.sendTranscript(args));
  expect(send.mock.calls.map(([text]) => text)).toEqual(sent);
});

it('keeps the late end of an utterance out of the next one', async () => {
  const { exchange, send, live, agentWrites } = setUp();
  live.transcription$.next('Who comes');
  const answer = exchange.sendTranscript({});
  live.transcription$.next(' today?');
  agentWrites('Rosa.');
  await answer;
  live.transcription$.next('Thank you.');
  await timed(exchange.sendTranscript({}));
  expect(send.mock.lastCall![0]).toBe('Thank you.');
});

it('wakes the model for an unasked message, and still sends what the user says then', async () => {
  const { exchange, send, live, agentWrites } = setUp();
  agentWrites('Your pro is late.');
  expect(live.sendText).toHaveBeenCalledExactlyOnceWith('.');
  expect(await exchange.sendTranscript({ transcript: '.' })).toBe('Your pro is late.');
  expect(exchange.mayBeHeard).toBe(true);
  expect(send).not.toHaveBeenCalled();

  agentWrites('She is there.');
  live.transcription$.next('And my bills?');
  const answer = exchange.sendTranscript({});
  agentWrites('All paid.');
  expect(await answer).toBe('She is there.\nAll paid.');
  expect(send.mock.calls[0]![0]).toBe('And my bills?');
});

it('reads only new messages aloud after a turn to another chat', async () => {
  const { exchange, open, live, agentWrites } = setUp();
  open.selectedSessionId.set(2);
  open.selectedMessages.set([message(70, 'Long ago')]);
  TestBed.tick();
  expect(live.sendText).not.toHaveBeenCalled();
  agentWrites('Just now');
  expect(await exchange.checkResponse()).toBe('Just now');
});

it('posts into an escalated chat, and silences the model', async () => {
  const { exchange, open, send } = setUp();
  open.isEscalated.set(true);
  expect(await exchange.sendTranscript({ transcript: 'Anybody?' })).toBe('[ESCALATED]');
  expect(await exchange.checkResponse()).toBe('[ESCALATED]');
  expect(send).toHaveBeenCalledOnce();
  expect(exchange.mayBeHeard).toBe(false);
});
