import { Injectable, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { CommunicationService } from '~/messages/communication-service';
import type { Pro } from '~/models/pro';

const REACHED = 'prosToldOfChange';
const SENT_TEXTS = 'textsSentToPros';
/** Between two messages, in ms. */
const PAUSE = 500;

export interface NoticeStatus {
  pro: Pro;
  state: 'pending' | 'sending' | 'success' | 'error';
  /** Why it could not be sent. */
  error?: string;
}

/**
 * Tells many pros of the change, one after the other, and how far it is with each. Nobody is told twice, also when the
 * page is left or reloaded in the middle: the device remembers what was sent, and who has got it.
 */
@Injectable({ providedIn: 'root' })
export class ProNotices {
  private readonly communication = inject(CommunicationService);
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(VeskStorage);
  /** What was last sent to each pro, by id. The person may change the text before the next run. */
  private sentTexts = new Map<number, string>();

  private readonly reached = signal<ReadonlySet<number>>(new Set());
  private readonly run = signal<readonly NoticeStatus[]>([]);
  readonly isSending = signal(false);

  constructor() {
    void this.restore();
  }

  /** Of the last run, in its order; before the first one, those of these pros who were told on an earlier visit. */
  statuses(pros: readonly Pro[]): readonly NoticeStatus[] {
    if (this.run().length) return this.run();
    return pros.filter(({ id }) => this.reached().has(id)).map((pro) => ({ pro, state: 'success' }));
  }

  /** Resolves with how many of them have got the message, now or earlier. */
  async send(text: string, pros: readonly Pro[]): Promise<number> {
    this.isSending.set(true);
    // Another window may have told some since.
    await this.restore();
    const isReached = ({ id }: Pro) => this.reached().has(id);
    this.run.set(pros.map((pro) => ({ pro, state: isReached(pro) ? 'success' : 'pending' })));
    const waiting = pros.filter((pro) => !isReached(pro));
    for (const [index, pro] of waiting.entries()) {
      if (index) await new Promise((resolve) => setTimeout(resolve, PAUSE));
      this.show({ pro, state: 'sending' });
      this.show(await this.sendTo(pro, text));
    }
    this.isSending.set(false);
    return pros.filter(isReached).length;
  }

  private async sendTo(pro: Pro, text: string): Promise<NoticeStatus> {
    try {
      // What was sent without an answer may have arrived.
      if (!(await this.findSent(pro))) {
        this.sentTexts.set(pro.id, text);
        await this.keep(SENT_TEXTS, [...this.sentTexts]);
        await this.communication.sendSharedInboxMessage({
          message: { text, files: [] },
          to_homekeeper_id: pro.id,
        });
      }
    } catch (error) {
      return { pro, state: 'error', error: errorMessage(error, 'Failed to send message') };
    }
    this.reached.update((reached) => new Set([...reached, pro.id]));
    await this.keep(REACHED, [...this.reached()]);
    return { pro, state: 'success' };
  }

  private async findSent({ id, main_team_id }: Pro) {
    const text = this.sentTexts.get(id);
    const thread = text === undefined ? undefined : this.communication.getSharedInbox(main_team_id);
    const page = thread && (await this.queries.fetch(thread, 0));
    return page?.rows.find(
      ({ content, from_member }) => from_member.type === 'CustomerMember' && content.text === text,
    );
  }

  private keep(key: string, value: unknown): Promise<void> {
    return this.storage.save(key, value).catch(console.error);
  }

  private async restore(): Promise<void> {
    const [reached, texts] = await Promise.all([
      this.storage.retrieve<number[]>(REACHED).catch(() => null),
      this.storage.retrieve<[number, string][]>(SENT_TEXTS).catch(() => null),
    ]);
    this.reached.update((known) => new Set([...known, ...(reached ?? [])]));
    this.sentTexts = new Map([...this.sentTexts, ...(texts ?? [])]);
  }

  private show(status: NoticeStatus): void {
    this.run.update((run) => run.map((known) => (known.pro.id === status.pro.id ? status : known)));
  }
}
