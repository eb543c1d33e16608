import { computed, effect, inject, Injectable, linkedSignal, signal, untracked } from '@angular/core';
import { Subject } from 'rxjs';
import type { ChatMessage, ChatSession } from '~/concierge/shared/chat-session';
import { ConciergeQueries } from '~/concierge/shared/concierge-queries';
import { ticketOf } from '~/concierge/shared/tickets';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage, isRefusal } from '~/core/http/api-error';
import { AuthState } from '~/core/session/auth-state';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import { OpenConversation } from '../open-conversation';
import { ChatAutosuggestService } from '../suggestions/chat-autosuggest-service';
import { ChatDraft } from './chat-draft';
import { ChatOutbox, type Visit } from './chat-outbox';
import { ChatStarter, type FirstMessage } from './chat-starter';
import { FILES_ONLY, type LocalCopy, localCopy, unconfirmed, withLocalCopies } from './local-copies';
import { PendingAnswer } from './pending-answer';

const SELECTED_SESSION = 'selectedChatSessionId';
const HIDDEN_TITLE = 'Damage Claim';
const SEND_FAILED = 'Failed to send message';

/** Holds the shown chat with its messages, and sends new ones. Each `vesk-expandable-chat` provides its own. */
@Injectable()
export class ChatConversation {
  private readonly authState = inject(AuthState);
  private readonly autosuggestService = inject(ChatAutosuggestService);
  private readonly conciergeQueries = inject(ConciergeQueries);
  private readonly draft = inject(ChatDraft);
  private readonly open = inject(OpenConversation);
  private readonly outbox = inject(ChatOutbox);
  private readonly pending = inject(PendingAnswer);
  private readonly queries = inject(QueryClient);
  private readonly starter = inject(ChatStarter);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);

  private readonly isNew = this.outbox.isForNewChat;
  private readonly copies = this.outbox.copies;
  /** The chat to show next, until a fresh list has told whether it exists. */
  private readonly wantedId = signal<number | null>(
    this.open.selectedSessionId() ?? Number(localStorage.getItem(SELECTED_SESSION)),
  );

  /** Emits when the person turns to a chat or begins one. */
  readonly chosen = new Subject<void>();
  /** Emits the text of each message that is sent. */
  readonly sent = new Subject<string>();

  readonly sessionList = query(() => (this.authState.signedIn() ? this.conciergeQueries.sessions() : null));
  readonly sessions = computed(
    () => this.sessionList.data()?.filter(({ title }) => title !== HIDDEN_TITLE) ?? [],
  );
  readonly currentSessionId = this.open.selectedSessionId;
  readonly currentSession = computed(() => this.sessions().find(({ id }) => id === this.currentSessionId()));
  readonly isCreatingNewChat = this.isNew.asReadonly();
  readonly isLoading = this.sessionList.pending;
  readonly isSending = computed(() => this.outbox.sendsUnderWay() > 0);

  /** The server's messages. They stay when a guest signs up in a form inside a message, which empties the cache. */
  private readonly fromServer = linkedSignal<
    { id: number | null; messages: ChatMessage[] | undefined },
    readonly ChatMessage[]
  >({
    source: () => ({
      id: this.currentSessionId(),
      messages: this.open.item.data() && this.open.selectedMessages(),
    }),
    computation: ({ id, messages }, previous) =>
      messages ?? (previous?.source.id === id ? previous.value : []),
  });
  /** The oldest message first, including messages on their way to the server. */
  readonly messages = computed(() => withLocalCopies(this.fromServer(), this.copies()));
  readonly hasUnconfirmed = computed(() => this.messages().length > this.fromServer().length);
  /** Disputes and other items without a ticket can only be read here. */
  readonly takesMessages = computed(() => !this.currentSession() || this.ticketId() !== undefined);
  /** Whether the assistant owes an answer. False while the chat waits for staff, who take their time. */
  readonly awaitsAnswer = computed(() => this.pending.isShown() && !this.open.isEscalated());

  constructor() {
    if (this.isSending() && this.copies().length) this.resume();
    else if (this.draft.isForNewChat() && !this.draft.isEmpty()) this.show(null);
    else {
      this.outbox.turnTo(this.open.selectedSessionId(), false);
      this.draft.metadata = undefined;
    }

    effect(() => {
      const sessions = this.sessionList.data() && this.sessions();
      const isSettled = !this.sessionList.fetching();
      const isOpenQuestion = this.wantedId() !== null || (this.currentSessionId() === null && !this.isNew());
      if (!this.authState.signedIn()) untracked(() => this.isNew.set(true));
      else if (sessions && isOpenQuestion) untracked(() => this.restore(sessions, isSettled));
    });
    effect(() => {
      const session = this.currentSession();
      if (session && !this.isNew()) localStorage.setItem(SELECTED_SESSION, String(session.id));
    });
    effect(() => {
      // Drops the local copies once the server has returned them all. Otherwise a copy would appear again when its
      // message leaves the newest page.
      const waiting = unconfirmed(untracked(this.copies), this.fromServer());
      if (!waiting.length) this.copies.set(waiting);
    });
  }

  createNewSession(): void {
    this.draft.metadata = undefined;
    this.show(null);
    this.chosen.next();
  }

  selectSession(id: number): void {
    this.show(id);
    this.chosen.next();
  }

  /** Shows a chat, or a new one if `id` is null, and leaves the focus where it is. */
  show(id: number | null): void {
    this.wantedId.set(null);
    this.outbox.turnTo(id);
    this.draft.turnTo(id);
    this.open.selectSession(id);
    this.pending.clear();
    if (id === null) localStorage.removeItem(SELECTED_SESSION);
  }

  /** Turns to a chat that was made elsewhere, as soon as the list holds it. */
  expectSession(id: number): void {
    this.wantedId.set(id);
    void this.sessionList.refetch();
  }

  /** Puts the text into the box of a new chat. */
  prefill(text: string, metadata?: object): void {
    this.createNewSession();
    this.draft.metadata = metadata;
    this.draft.text.setValue(text);
  }

  /** Drops the copies, unless a message is on its way. */
  forgetLocalCopies(): void {
    if (!this.isSending()) this.copies.set([]);
  }

  /** Sends what stands in the box, and puts it back there after a failure. */
  sendDraft(): void {
    if (this.draft.isEmpty() || this.isSending()) return;
    const written = this.draft.take();
    void this.send(
      written.text,
      written.attachments.map(({ url }) => url),
    ).then((isSent) => isSent || this.draft.giveBack(written));
  }

  /** Shows the message at once and sends it, if need be in a new chat. If that fails, shows why and resolves false. */
  async send(text: string, attachments: string[] = [], topic = text): Promise<boolean> {
    if (this.currentSessionId() === null && !this.isNew()) this.show(null);
    this.wantedId.set(null);
    const { visit } = this.outbox;
    visit.ticketId ??= this.ticketId();
    const copy = localCopy(text || FILES_ONLY, attachments, this.messages());
    this.copies.update((copies) => [...copies, copy]);
    this.pending.afterMessage(this.autosuggestService.getThinkingPhrase(text, this.viewer.isRental()));
    this.outbox.sendsUnderWay.update((count) => count + 1);
    this.sent.next(text);

    const { metadata } = this.draft;
    const delivery = visit.lastSend.then(() =>
      visit.sessionId === null
        ? this.begin(visit, { text, topic, attachments, metadata })
        : this.comment(visit, copy),
    );
    visit.lastSend = delivery.then(
      () => true,
      () => false,
    );
    try {
      await delivery;
      return true;
    } catch (error) {
      this.util.showError(errorMessage(error, SEND_FAILED));
      this.copies.update((copies) => copies.filter((other) => other !== copy));
      if (visit === this.outbox.visit) this.pending.clear();
      return false;
    } finally {
      this.outbox.sendsUnderWay.update((count) => count - 1);
    }
  }

  private async begin(visit: Visit, message: FirstMessage): Promise<void> {
    const earlierIds = this.sessionList.data()?.map(({ id }) => id);
    const id = await this.starter.start(message, earlierIds);
    const sessions = await this.queries.fetch(this.conciergeQueries.sessions(), 0).catch(() => []);
    visit.sessionId = id;
    visit.ticketId = sessions.find((session) => session.id === id)?.supportTicketId;
    if (visit !== this.outbox.visit) return;
    this.draft.follow(id);
    this.open.selectSession(id);
    this.isNew.set(false);
  }

  private async comment(visit: Visit, copy: LocalCopy): Promise<void> {
    if (visit.ticketId === undefined) throw new Error(SEND_FAILED);
    const { content, attachments } = copy.message;
    try {
      await this.open.addComment({ support_ticket_id: visit.ticketId, content, attachments });
    } catch (error) {
      if (isRefusal(error) || visit !== this.outbox.visit || !copy.earlierIds.size) throw error;
      // The message may have arrived although its answer was lost. If the chat's earlier messages were known, reading
      // the chat again shows whether the message is there.
      await this.open.refetchMessages();
      if (unconfirmed([copy], this.open.selectedMessages()).length) throw error;
    }
  }

  private ticketId(): number | undefined {
    return this.currentSession()?.supportTicketId ?? ticketOf(this.open.item.data())?.id;
  }

  /** Waits again for the answer to a message that was on its way when the person left the page. */
  private resume(): void {
    this.wantedId.set(null);
    this.pending.afterMessage('');
    void this.outbox.visit.lastSend.then((isSent) => isSent || this.pending.clear());
  }

  private restore(sessions: readonly ChatSession[], isSettled: boolean): void {
    const wanted = sessions.find(({ id }) => id === this.wantedId());
    if (!wanted && !isSettled) return;
    const id = (wanted ?? sessions.find(({ isOwn }) => isOwn))?.id ?? null;
    if (id === null || id !== this.currentSessionId()) this.show(id);
    else this.draft.turnTo(id);
    this.wantedId.set(isSettled ? null : id);
  }
}
