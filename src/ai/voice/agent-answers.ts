import { DestroyRef, effect, inject, Injectable, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { firstValueFrom, interval, of, Subject, type Subscription, timeout, timer } from 'rxjs';
import { ChatConversation } from '../chat/conversation/chat-conversation';
import { OpenConversation } from '../chat/open-conversation';
import { GeminiLiveService } from './live/gemini-live-service';
import { APOLOGY, SEE_THE_CHAT, stripUrlsForVoice, WAKE_UP } from './model-texts';

const PATIENCE_MS = 60_000;
const POLL_MS = 1000;

/** Watches the shown chat during a voice visit, and keeps what the agent writes until the model has fetched it. */
@Injectable()
export class AgentAnswers {
  private readonly conversation = inject(ChatConversation);
  private readonly live = inject(GeminiLiveService);
  private readonly open = inject(OpenConversation);

  private sessionId = this.open.selectedSessionId();
  /** Messages after this one are new. Null if the whole chat is new, undefined if it has not been read yet. */
  private lastKnownId: number | null | undefined;
  /** Whether the message that begins a new chat is on its way. */
  private isBeginning = false;
  /** The timers of the wait for an answer. */
  private waiting?: Subscription;
  private hasSeenProcessing = false;
  private pendingAgentResponse?: string;
  private pendingProactiveMessage = '';
  private readonly answered = new Subject<void>();

  constructor() {
    effect(() => {
      this.open.selectedSessionId();
      this.open.selectedMessages();
      this.open.item.fetching();
      this.live.acceptsCalls();
      untracked(() => this.look());
    });
    this.conversation.sent
      .pipe(takeUntilDestroyed())
      .subscribe(() => (this.isBeginning = this.open.selectedSessionId() === null));
    this.conversation.chosen.pipe(takeUntilDestroyed()).subscribe(() => {
      this.startAgain();
      this.look();
    });
    inject(DestroyRef).onDestroy(() => this.stopWaiting());
  }

  get isWaiting(): boolean {
    return !!this.waiting;
  }

  get hasAnswer(): boolean {
    return this.pendingAgentResponse !== undefined;
  }

  /** Takes the agent's next words as the answer. Returns a function that ends the wait with an apology. */
  waitForAgentResponse(): () => void {
    this.stopWaiting();
    if (this.lastKnownId === undefined) this.lastKnownId = this.open.selectedMessages().at(-1)?.id;
    const waiting = (this.waiting = timer(PATIENCE_MS).subscribe(() => this.answer(APOLOGY)));
    waiting.add(
      interval(POLL_MS).subscribe(() => {
        if (!this.open.isSseConnected() && this.sessionId !== null) void this.open.refetchMessages();
      }),
    );
    return () => {
      if (waiting === this.waiting) this.answer(APOLOGY);
    };
  }

  stopWaiting(): void {
    this.waiting?.unsubscribe();
    this.waiting = this.pendingAgentResponse = undefined;
    this.hasSeenProcessing = false;
  }

  /** The text to read aloud, or undefined if none comes within `limit` ms. Each text is given once. */
  async pollForAgentResponse(limit: number): Promise<string | undefined> {
    if (!this.hasAnswer)
      await firstValueFrom(this.answered.pipe(timeout({ first: limit, with: () => of(null) })));
    const answer = this.pendingAgentResponse;
    if (answer === undefined) return undefined;
    this.pendingAgentResponse = undefined;
    return stripUrlsForVoice(`${this.takeUnasked()}\n${answer}`) || SEE_THE_CHAT;
  }

  /** Takes what the agent has written unasked. Empty if there is nothing. */
  takeUnasked(): string {
    const message = this.pendingProactiveMessage;
    this.pendingProactiveMessage = '';
    return message;
  }

  private look(): void {
    this.followSelection();
    const messages = this.open.selectedMessages();
    if (this.open.item.data()?.id !== this.sessionId) return;
    if (this.lastKnownId === undefined) {
      // Waits for a fresh read: the cached messages may be old.
      if (this.open.item.fetching()) return;
      this.lastKnownId = messages.at(-1)?.id ?? null;
    }

    const news = messages
      .slice(messages.findIndex(({ id }) => id === this.lastKnownId) + 1)
      .filter(({ role, content }) => role === 'ai' && content);
    if (!news.length) return this.noticeSilentEnd();
    if (!this.waiting && !this.live.acceptsCalls()) return;

    this.lastKnownId = news.at(-1)?.id;
    const text = news.map(({ content }) => content).join('\n');
    if (this.waiting) this.answer(text);
    else this.announce(text);
  }

  private followSelection(): void {
    if (this.open.selectedSessionId() === this.sessionId) return;
    if (!this.isBeginning) return this.startAgain();
    this.isBeginning = false;
    this.sessionId = this.open.selectedSessionId();
    this.lastKnownId = null;
  }

  /** Turns to the chosen chat, of which only new messages are read aloud. */
  private startAgain(): void {
    this.sessionId = this.open.selectedSessionId();
    this.lastKnownId = undefined;
    this.isBeginning = false;
    this.pendingProactiveMessage = '';
    // Stops the model from asking: the answer will come in the chat that was left.
    if (this.waiting) this.answer(SEE_THE_CHAT);
  }

  /** Without live events, apologises if the agent has worked and stopped without a word. */
  private noticeSilentEnd(): void {
    if (!this.waiting || this.open.isSseConnected()) return;
    if (this.open.isAgentProcessing()) this.hasSeenProcessing = true;
    else if (this.hasSeenProcessing) this.answer(APOLOGY);
  }

  private answer(text: string): void {
    this.stopWaiting();
    this.pendingAgentResponse = text;
    this.answered.next();
  }

  private announce(text: string): void {
    const spoken = stripUrlsForVoice(text);
    if (!spoken) return;
    const isAwake = !!this.pendingProactiveMessage;
    this.pendingProactiveMessage = `${this.pendingProactiveMessage}\n${spoken}`.trim();
    // Wakes the model only once for all it has to say.
    if (!isAwake) this.live.sendText(WAKE_UP);
  }
}
