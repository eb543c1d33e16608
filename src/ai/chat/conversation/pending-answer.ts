import { DestroyRef, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { OpenConversation } from '../open-conversation';

const PENDING_INDICATOR_TIMEOUT = 60_000;
const MAX_PENDING_RETRIES = 2;
const TYPING_CLEAR_DELAY = 3000;
const THINKING_PHRASE_DELAY = 3000;

type Timer = ReturnType<typeof setTimeout>;

/**
 * Knows whether the assistant owes an answer: after a message or payment, until it answers or stops. After a message,
 * it has three minutes at most.
 */
@Injectable()
export class PendingAnswer {
  private readonly open = inject(OpenConversation);

  private readonly shown = signal(false);
  private readonly phrase = signal('');
  /** The last message when the wait began. */
  private referenceId?: number;
  private followsPayment = false;
  private hasSeenProcessing = false;
  private checkTimer?: Timer;
  private phraseTimer?: Timer;
  private clearTimer?: Timer;

  readonly isShown = this.shown.asReadonly();
  /** Empty for the first seconds of a wait. */
  readonly thinkingPhrase = this.phrase.asReadonly();

  constructor() {
    effect(() => {
      const last = this.open.selectedMessages().at(-1);
      if (last?.role !== 'ai' || last.id === this.referenceId) return;
      this.referenceId = last.id;
      // After a payment the agent may write several messages, so the wait lasts until the agent has finished. If the
      // application could miss that moment, the wait ends with the first message.
      const endWillBeSeen = untracked(() => this.open.isSseConnected() || this.open.isAgentProcessing());
      if (!this.followsPayment || !endWillBeSeen) this.clear();
    });
    effect(() => {
      if (this.open.isAgentProcessing()) this.hasSeenProcessing = true;
      else if (this.hasSeenProcessing || this.followsPayment) this.clear();
    });
    effect(() => {
      const event = this.open.sseAgentStatus();
      if (event && event.status !== 'running')
        this.clearTimer ??= setTimeout(() => this.clear(), TYPING_CLEAR_DELAY);
    });
    inject(DestroyRef).onDestroy(() => this.clear());
  }

  afterMessage(thinkingPhrase: string): void {
    this.begin();
    this.checkLater(1);
    this.phraseTimer = setTimeout(() => this.phrase.set(thinkingPhrase), THINKING_PHRASE_DELAY);
  }

  afterPayment(): void {
    this.begin();
    this.followsPayment = true;
  }

  clear(): void {
    for (const timer of [this.checkTimer, this.phraseTimer, this.clearTimer]) clearTimeout(timer);
    this.clearTimer = undefined;
    this.followsPayment = this.hasSeenProcessing = false;
    this.shown.set(false);
    this.phrase.set('');
  }

  private begin(): void {
    this.clear();
    this.referenceId = this.open.selectedMessages().at(-1)?.id;
    this.shown.set(true);
  }

  /** Reads the chat again, in case the event about the answer was lost. */
  private checkLater(round: number): void {
    this.checkTimer = setTimeout(() => {
      this.open.invalidateSelectedItem();
      if (round > MAX_PENDING_RETRIES) this.clear();
      else this.checkLater(round + 1);
    }, PENDING_INDICATOR_TIMEOUT);
  }
}
