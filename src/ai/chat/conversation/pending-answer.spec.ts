import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { OpenConversation } from '../open-conversation';
import { PendingAnswer } from './pending-answer';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function setUp() {
  const open = {
    selectedMessages: signal([{ id: 1, role: 'ai' }]),
    isSseConnected: signal(true),
    isAgentProcessing: signal(false),
    sseAgentStatus: signal<{ status: string } | null>(null),
    invalidateSelectedItem: vi.fn(),
  };
  TestBed.configureTestingModule({
    providers: [PendingAnswer, { provide: OpenConversation, useValue: open }],
  });
  const pending = TestBed.inject(PendingAnswer);
  const isShownAfter = (ms: number) => {
    TestBed.tick();
    vi.advanceTimersByTime(ms);
    return pending.isShown();
  };
  const answer = () => open.selectedMessages.update((all) => [...all, { id: all.length + 1, role: 'ai' }]);
  TestBed.tick();
  return { open, pending, isShownAfter, answer };
}

it('looks for an answer three times, and then gives up', () => {
  const { open, pending, isShownAfter } = setUp();
  pending.afterMessage('Thinking');
  expect([isShownAfter(2999), pending.thinkingPhrase()]).toEqual([true, '']);
  expect([isShownAfter(177_000), pending.thinkingPhrase()]).toEqual([true, 'Thinking']);
  expect([isShownAfter(1), pending.thinkingPhrase()]).toEqual([false, '']);
  expect(open.invalidateSelectedItem).toHaveBeenCalledTimes(3);
});

it('ends three seconds after the agent has, but not for the next message', () => {
  const { open, pending, isShownAfter } = setUp();
  pending.afterMessage('');
  open.sseAgentStatus.set({ status: 'running' });
  expect(isShownAfter(5000)).toBe(true);
  open.sseAgentStatus.set({ status: 'completed' });
  expect(isShownAfter(2000)).toBe(true);
  pending.afterMessage('');
  expect(isShownAfter(5000)).toBe(true);
  open.sseAgentStatus.set({ status: 'failed' });
  expect(isShownAfter(3000)).toBe(false);
});

it('outlasts answers after a payment, unless nothing would report the end of the work', () => {
  const { open, pending, isShownAfter, answer } = setUp();
  pending.afterPayment();
  open.isAgentProcessing.set(true);
  answer();
  expect(isShownAfter(0)).toBe(true);
  open.isAgentProcessing.set(false);
  expect(isShownAfter(0)).toBe(false);

  open.isSseConnected.set(false);
  pending.afterPayment();
  expect(isShownAfter(0)).toBe(true);
  answer();
  expect(isShownAfter(0)).toBe(false);
});
