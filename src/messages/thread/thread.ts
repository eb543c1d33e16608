import { computed, signal } from '@angular/core';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import type { SharedInboxPage } from '../shared/communication-service';
import type { Outgoing } from './delivery';
import type { MessageDraft } from './drafts';
import { isSuggestion, keyOf, merge } from './thread-entries';

const PER_PAGE = 50;
const PER_REFRESH = 20;

export interface ThreadLine {
  /** Page 1 holds the newest entries. */
  read(page: number, perPage: number): Promise<SharedInboxPage>;
  send(message: Outgoing): Promise<SharedInboxMessage>;
}

/** The entries of one conversation. Another conversation is another thread, so a late answer cannot go astray. */
export class Thread {
  private readonly held = signal<readonly SharedInboxMessage[]>([]);
  private readonly total = signal(0);
  private readonly hasReachedStart = signal(false);
  /** The keys of the entries that were read in pages, without gaps. Before a message just sent, some may be missing. */
  private paged = new Set<string>();
  private page = 1;

  /** The oldest entry first. */
  readonly entries = this.held.asReadonly();
  readonly state = signal<'loading' | 'loaded' | 'failed'>('loading');
  readonly isLoadingOlder = signal(false);
  readonly hasOlder = computed(() => !this.hasReachedStart() && this.held().length < this.total());

  constructor(
    private readonly line: ThreadLine,
    readonly draft: MessageDraft,
  ) {
    draft.onSent = (sent) => this.held.update((held) => merge(held, [sent], 'after'));
  }

  /** Begins anew with the newest page. */
  async load(): Promise<void> {
    try {
      const { rows, total } = await this.line.read(1, PER_PAGE);
      this.paged = new Set(rows.map(keyOf));
      this.page = 1;
      // Keeps what was sent while the first page was on its way.
      this.held.set(this.state() === 'loading' ? merge(rows, this.held(), 'after') : rows);
      this.total.set(total ?? 0);
      this.hasReachedStart.set(rows.length < PER_PAGE);
      this.state.set('loaded');
    } catch (error) {
      if (this.state() === 'loading') this.state.set('failed');
      throw error;
    }
  }

  /** Reads the next page of older entries. If this fails, the next call tries the same page. */
  async loadOlder(): Promise<void> {
    if (this.isLoadingOlder()) return;
    this.isLoadingOlder.set(true);
    const paged = this.paged;
    try {
      // Reads on if a page has only known entries: new messages push older ones to later pages.
      let hasGrown = false;
      while (!hasGrown && this.hasOlder()) {
        const older = await this.line.read(this.page + 1, PER_PAGE);
        if (paged !== this.paged) return;
        this.page++;
        this.hasReachedStart.set(older.rows.length < PER_PAGE);
        hasGrown = this.take(older, 'before');
      }
    } catch {
      // The reader's next scroll asks again.
    } finally {
      this.isLoadingOlder.set(false);
    }
  }

  /** Reads the newest entries. Returns whether a message has come. A failure changes nothing. */
  async refresh(): Promise<boolean> {
    if (this.state() === 'loading') return false;
    try {
      const newest = await this.line.read(1, PER_REFRESH);
      const known = new Set(this.held().map(keyOf));
      if (newest.rows.some((entry) => this.paged.has(keyOf(entry)))) this.take(newest, 'after');
      else if (newest.rows.length) await this.load();
      else this.state.set('loaded');
      return newest.rows.some((entry) => !isSuggestion(entry) && !known.has(keyOf(entry)));
    } catch {
      return false;
    }
  }

  /** Sends the draft. If this fails, the draft stays; otherwise the input clears its text. */
  async send(): Promise<void> {
    const { text, attachments, isSending } = this.draft;
    const attached = attachments();
    isSending.set(true);
    try {
      // Tries again to read the earlier messages, since the new one belongs below them.
      if (this.state() === 'failed') await this.refresh();
      const message = { text: text.value, files: attached.map(({ url }) => url) };
      const sent = await this.draft.delivery.send(message, {
        held: this.state() === 'loaded' ? this.held() : undefined,
        read: async () => (await this.line.read(1, PER_REFRESH)).rows,
        send: (outgoing) => this.line.send(outgoing),
      });
      this.draft.onSent?.(sent);
      attachments.update((all) => all.filter((attachment) => !attached.includes(attachment)));
    } finally {
      isSending.set(false);
    }
  }

  settleSuggestion(settled: SharedInboxMessage, status: 'performed' | 'dismissed'): void {
    this.held.update((held) =>
      held.map((entry) => {
        const suggestion = entry.content.chat_suggestion;
        if (!suggestion || keyOf(entry) !== keyOf(settled)) return entry;
        return { ...entry, content: { ...entry.content, chat_suggestion: { ...suggestion, status } } };
      }),
    );
  }

  /** Adds the entries of a page. Returns whether any of them was new. */
  private take({ rows, total }: SharedInboxPage, side: 'before' | 'after'): boolean {
    const before = this.held();
    for (const entry of rows) this.paged.add(keyOf(entry));
    this.held.set(merge(before, rows, side));
    this.total.set(total ?? 0);
    return this.held() !== before;
  }
}
