import { Injectable, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import {
  type ChatMessage,
  mergeComments,
  messageOf,
  textBlockMessages,
} from '~/concierge/shared/chat-session';
import { COMMENTS_PER_PAGE, ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { SESSIONS_KEY } from '~/concierge/shared/concierge-queries';
import { ticketOf } from '~/concierge/shared/tickets';
import { query } from '~/core/data/query';
import { QueryClient } from '~/core/data/query-client';
import { SseService } from '~/core/events/sse-service';
import { AuthState } from '~/core/session/auth-state';
import type { ConciergeComment, NewTicketComment } from '~/models/concierge-item';

interface ChatUpdate {
  type: string;
  concierge_item_id: number;
  data?: { status?: string };
}

export type MessageFeedback = 'positive' | 'negative';

const POLL_MS = 5000;

/** The state of one selected conversation. Late answers never reach the next selection. */
class Selection {
  /** The comments since the oldest loaded page. Null while only the newest page is loaded. */
  readonly older = signal<{ page: number; hasMore: boolean; comments: ConciergeComment[] } | null>(null);
  readonly isLoadingMore = signal(false);
  readonly agentStatus = signal<{ status: string; timestamp: number } | null>(null);
  readonly commentReceivedAt = signal(0);
  readonly feedback = signal<ReadonlyMap<number, MessageFeedback>>(new Map());
  /** Whether the next "comment_added" only reports our own comment. */
  expectsEcho = false;

  constructor(readonly id: number | null) {}
}

/**
 * The conversation that the AI chat shows: its messages, paged backwards, kept fresh by live events, and by polling
 * while those are down. Nothing is read until a conversation is selected.
 *
 *     conversation.selectSession(session.id);
 *     @for (message of conversation.selectedMessages(); track message.id) { … }
 */
@Injectable({ providedIn: 'root' })
export class OpenConversation {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly queries = inject(QueryClient);
  private readonly sse = inject(SseService);
  private readonly authState = inject(AuthState);

  /** The selected conversation: none for the next person who signs in. */
  private readonly selection = linkedSignal({
    source: this.authState.token,
    computation: () => new Selection(null),
  });
  private readonly isPollingEnabled = signal(false);

  readonly selectedSessionId = computed(() => this.selection().id);
  readonly isSseConnected = computed(() => this.sse.connectionState() === 'connected');

  /** The query of the selected conversation, also for `vesk-load-error`. */
  readonly item = query(
    () => {
      const id = this.selectedSessionId();
      return id === null ? null : this.conciergeApi.getConciergeItemById(id);
    },
    { every: () => (this.isPollingEnabled() && !this.isSseConnected() ? POLL_MS : null) },
  );

  /** Once older pages are shown, comments also stay when new ones push them out of the newest page. */
  private readonly comments = linkedSignal({
    source: () => ({ recent: this.item.data()?.recent_comments ?? [], older: this.selection().older() }),
    computation: ({ recent, older }, previous?: { value: ConciergeComment[] }): ConciergeComment[] =>
      older ? mergeComments(older.comments, previous?.value ?? [], recent) : mergeComments(recent),
  });

  /** The oldest message first. */
  readonly selectedMessages = computed((): ChatMessage[] => {
    const item = this.item.data();
    const comments = this.comments();
    return comments.length || !item ? comments.map(messageOf) : textBlockMessages(item);
  });
  readonly isLoadingMessages = computed(() => this.item.pending());
  readonly hasMoreMessages = computed(
    () => this.selection().older()?.hasMore ?? this.comments().length >= COMMENTS_PER_PAGE,
  );
  readonly isLoadingMoreMessages = computed(() => this.selection().isLoadingMore());
  readonly isEscalated = computed(() => ticketOf(this.item.data())?.status === 'waiting_on_vesk');
  readonly isAgentProcessing = computed(() => this.item.data()?.agent_info?.processing === true);
  readonly sseAgentStatus = computed(() => this.selection().agentStatus());
  /** Epoch ms of the last event about somebody else's comment; 0 before the first. */
  readonly aiCommentReceivedAt = computed(() => this.selection().commentReceivedAt());
  /** The person's feedback by message id. */
  readonly messageFeedback = computed(() => this.selection().feedback());

  constructor() {
    this.sse
      .on<ChatUpdate>('concierge_chat.updated')
      .pipe(takeUntilDestroyed())
      .subscribe(({ data }) => (data ? this.hear(data) : this.queries.invalidate(['concierge'])));
    effect(() => {
      // Without a connection, no echo can be expected.
      if (!this.isSseConnected()) untracked(this.selection).expectsEcho = false;
    });
  }

  selectSession(id: number | null): void {
    const before = untracked(this.selectedSessionId);
    this.selection.set(new Selection(id));
    if (id === null && before !== null) this.queries.remove(['concierge', 'item', before]);
  }

  setPollingEnabled(isEnabled: boolean): void {
    this.isPollingEnabled.set(isEnabled);
  }

  async loadMoreMessages(): Promise<void> {
    const selection = this.selection();
    if (selection.id === null || selection.isLoadingMore() || !this.hasMoreMessages()) return;
    const page = (selection.older()?.page ?? 1) + 1;
    const shown = this.comments();
    selection.isLoadingMore.set(true);
    try {
      const { comments, totalRecords } = await this.conciergeApi.getConciergeItemComments(selection.id, page);
      const hasMore = page * COMMENTS_PER_PAGE < totalRecords;
      selection.older.set({ page, hasMore, comments: [...comments, ...shown] });
    } finally {
      selection.isLoadingMore.set(false);
    }
  }

  async addComment(comment: NewTicketComment): Promise<void> {
    const selection = this.selection();
    selection.expectsEcho = this.isSseConnected();
    try {
      await this.conciergeApi.addTicketComment(comment);
    } catch (error) {
      selection.expectsEcho = false;
      throw error;
    }
  }

  invalidateSelectedItem(): void {
    const id = untracked(this.selectedSessionId);
    if (id !== null) this.queries.invalidate(['concierge', 'item', id]);
  }

  /** Never rejects: a failure is in `item.error`. */
  refetchMessages(): Promise<void> {
    return this.item.refetch();
  }

  setMessageFeedback(messageId: number, feedback: MessageFeedback): void {
    this.selection().feedback.update((given) => new Map(given).set(messageId, feedback));
  }

  private hear({ type, concierge_item_id, data }: ChatUpdate): void {
    const selection = this.selection();
    const isSelected = concierge_item_id === selection.id;
    if (type === 'comment_added') {
      if (selection.expectsEcho) selection.expectsEcho = false;
      else if (!isSelected) this.queries.invalidate(SESSIONS_KEY);
      else {
        selection.commentReceivedAt.set(Date.now());
        this.invalidateSelectedItem();
      }
    } else if (type === 'agent_status_updated' && isSelected) {
      const status = data?.status ?? '';
      selection.agentStatus.set({ status, timestamp: Date.now() });
      if (status !== 'running' && this.isAgentProcessing()) this.invalidateSelectedItem();
    }
  }
}
