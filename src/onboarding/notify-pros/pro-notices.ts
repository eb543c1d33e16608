import { Injectable, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { errorMessage } from '~/core/http/api-error';
import { VeskStorage } from '~/core/storage/vesk-storage';
import { CommunicationService } from '~/messages/shared/communication-service';
import type { Pro } from '~/models/pro';

const NOTICES = 'noticesToPros';
/** The pause between two messages, in ms. */
const PAUSE = 500;
const NOT_SENT = 'Failed to send message';

export interface NoticeStatus {
  pro: Pro;
  state: 'pending' | 'sending' | 'success' | 'error';
  /** Why the message could not be sent. */
  error?: string;
}

/**
 * Sends many pros the message about the change, one after the other, and keeps the state of each. No pro gets it
 * twice, even if the page is left or reloaded half way: the device remembers what was sent, and what has arrived.
 */
@Injectable({ providedIn: 'root' })
export class ProNotices {
  private readonly communication = inject(CommunicationService);
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(VeskStorage);
  /** Whether a message has arrived, by the pro's id and the text. */
  private readonly notices = signal<ReadonlyMap<string, boolean>>(new Map());
  private readonly run = signal<readonly NoticeStatus[]>([]);
  readonly isSending = signal(false);

  constructor() {
    void this.restore();
  }

  /** The states of the last run, in its order. Before the first run, the pros who got the message earlier. */
  statuses(pros: readonly Pro[]): readonly NoticeStatus[] {
    if (this.run().length) return this.run();
    const arrived = [...this.notices()].flatMap(([key, hasArrived]) => (hasArrived ? key : []));
    return pros
      .filter((pro) => arrived.some((key) => key.startsWith(keyOf(pro))))
      .map((pro) => ({ pro, state: 'success' }));
  }

  /** Resolves with how many of these pros have got the message, now or earlier. */
  async send(text: string, pros: readonly Pro[]): Promise<number> {
    this.isSending.set(true);
    // Finds out what other windows have sent since.
    await this.restore();
    const isReached = (pro: Pro) => this.notices().get(keyOf(pro, text)) === true;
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
      // If an earlier send had no answer, the message may have arrived.
      const isRepeated = this.notices().has(keyOf(pro, text));
      if (!isRepeated || !(await this.findSent(pro, text))) {
        await this.keep(keyOf(pro, text), false);
        await this.communication.sendSharedInboxMessage({
          message: { text, files: [] },
          to_homekeeper_id: pro.id,
        });
      }
    } catch (error) {
      return { pro, state: 'error', error: errorMessage(error, NOT_SENT) || NOT_SENT };
    }
    await this.keep(keyOf(pro, text), true);
    return { pro, state: 'success' };
  }

  private async findSent({ main_team_id }: Pro, text: string) {
    const thread = this.communication.getSharedInbox(main_team_id);
    const page = thread && (await this.queries.fetch(thread, 0));
    return page?.rows.find(
      ({ content, from_member }) => from_member.type === 'CustomerMember' && content.text === text,
    );
  }

  private async keep(key: string, hasArrived: boolean): Promise<void> {
    this.notices.update((notices) => new Map([...notices, [key, hasArrived]]));
    await this.storage.save(NOTICES, [...this.notices()]).catch(console.error);
  }

  private async restore(): Promise<void> {
    const kept = await this.storage.retrieve<[string, boolean][]>(NOTICES).catch(() => null);
    this.notices.update((notices) => new Map([...notices, ...(kept ?? [])]));
  }

  private show(status: NoticeStatus): void {
    this.run.update((run) => run.map((known) => (known.pro.id === status.pro.id ? status : known)));
  }
}

const keyOf = ({ id }: Pro, text = '') => `${id} ${text}`;
