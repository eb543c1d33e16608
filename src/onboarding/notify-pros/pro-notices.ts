import { computed, inject, signal } from '@angular/core';
import { QueryClient } from '~/core/data/query-client';
import { Steps } from '~/core/data/steps';
import { errorMessage } from '~/core/http/api-error';
import { CommunicationService } from '~/messages/communication-service';
import type { Pro } from '~/models/pro';

/** Between two messages, in ms. */
const PAUSE = 500;

export interface NoticeStatus {
  pro: Pro;
  state: 'pending' | 'sending' | 'success' | 'error';
  /** Why it could not be sent. */
  error?: string;
}

/**
 * Sends a text to many pros, one after the other, and tells of each how far it is. Whoever has got it is left out of
 * further runs. Create it where `inject()` works.
 */
export class ProNotices {
  private readonly communication = inject(CommunicationService);
  private readonly queries = inject(QueryClient);
  private readonly steps = new Steps();
  private readonly reached = new Set<number>();

  private readonly list = signal<readonly NoticeStatus[]>([]);
  /** Of the last run, in its order. */
  readonly statuses = this.list.asReadonly();
  readonly sentCount = computed(() => this.list().filter(({ state }) => state === 'success').length);
  readonly isSending = signal(false);

  async send(text: string, pros: readonly Pro[]): Promise<void> {
    this.list.set(pros.map((pro) => ({ pro, state: this.reached.has(pro.id) ? 'success' : 'pending' })));
    this.isSending.set(true);
    const waiting = pros.filter(({ id }) => !this.reached.has(id));
    for (const [index, pro] of waiting.entries()) {
      if (index) await new Promise((resolve) => setTimeout(resolve, PAUSE));
      this.show({ pro, state: 'sending' });
      this.show(await this.sendTo(pro, text));
    }
    this.isSending.set(false);
  }

  private async sendTo(pro: Pro, text: string): Promise<NoticeStatus> {
    const send = () =>
      this.communication.sendSharedInboxMessage({ message: { text, files: [] }, to_homekeeper_id: pro.id });
    try {
      await this.steps.create(`pro ${pro.id}`, send, () => this.findSent(pro, text));
      this.reached.add(pro.id);
      return { pro, state: 'success' };
    } catch (error) {
      return { pro, state: 'error', error: errorMessage(error, 'Failed to send message') };
    }
  }

  private async findSent({ main_team_id }: Pro, text: string) {
    const thread = this.communication.getSharedInbox(main_team_id);
    const page = thread && (await this.queries.fetch(thread, 0));
    return page?.rows.find(
      ({ content, from_member }) => from_member.type === 'CustomerMember' && content.text === text,
    );
  }

  private show(status: NoticeStatus): void {
    this.list.update((list) => list.map((known) => (known.pro.id === status.pro.id ? status : known)));
  }
}
