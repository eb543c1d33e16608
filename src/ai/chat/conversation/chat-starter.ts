import { inject, Injectable } from '@angular/core';
import { ConciergeApiService } from '~/concierge/shared/concierge-api-service';
import { ConciergeQueries } from '~/concierge/shared/concierge-queries';
import { QueryClient } from '~/core/data/query-client';
import { isRefusal } from '~/core/http/api-error';
import { LlmService } from '../../shared/llm-service';
import { FILES_ONLY } from './local-copies';

// Not translated: it is for the model.
const SUBJECT_PROMPT =
  'You are a helpful assistant that generates concise chat subjects. Given a user message, produce a short subject line (max 8 words) that captures the main topic. Return only the subject text, no quotes or extra formatting.';
const SUBJECT_SCHEMA = { type: 'object', properties: { subject: { type: 'string' } }, required: ['subject'] };
const SUBJECT_LENGTH = 100;

export interface FirstMessage {
  text: string;
  /** The text without voice mode's notes, for the chat's subject. */
  topic: string;
  attachments: string[];
  /** If set, the chat is a question about billing. */
  metadata?: object;
}

/** Makes a chat of its first message, and improves the subject later. */
@Injectable({ providedIn: 'root' })
export class ChatStarter {
  private readonly conciergeApi = inject(ConciergeApiService);
  private readonly conciergeQueries = inject(ConciergeQueries);
  private readonly llm = inject(LlmService);
  private readonly queries = inject(QueryClient);

  /** Resolves with the chat's id. If the answer is lost, only `earlierIds` tell which chat is new. */
  async start(
    { text, topic, attachments, metadata }: FirstMessage,
    earlierIds: readonly number[] | undefined,
  ): Promise<number> {
    const subject = topic.slice(0, SUBJECT_LENGTH) || 'Support Request';
    const id = await this.create(subject, { text, attachments, metadata }, earlierIds);
    if (topic) void this.rename(id, subject, topic).catch(() => undefined);
    return id;
  }

  private async create(
    subject: string,
    { text, attachments, metadata }: Omit<FirstMessage, 'topic'>,
    earlierIds: readonly number[] | undefined,
  ): Promise<number> {
    try {
      const item = await this.conciergeApi.createConciergeItem({
        type: metadata ? 'support.billing' : 'support.other',
        data: { subject, body: text || FILES_ONLY, attachments, emails: [], ...(metadata && { metadata }) },
      });
      return item.id;
    } catch (error) {
      if (isRefusal(error) || !earlierIds) throw error;
      // Looks for a chat that was made although the answer was lost.
      const sessions = await this.queries.fetch(this.conciergeQueries.sessions(), 0).catch(() => []);
      const arrived = sessions.find(({ id, title }) => title === subject && !earlierIds.includes(id));
      if (!arrived) throw error;
      return arrived.id;
    }
  }

  private async rename(id: number, before: string, prompt: string): Promise<void> {
    const request = { systemPrompt: SUBJECT_PROMPT, prompt, responseSchema: SUBJECT_SCHEMA, maxTokens: 50 };
    const answer = await this.llm.suggest<{ subject: unknown }>(request);
    const subject = answer?.result?.subject;
    if (typeof subject !== 'string' || !subject.trim() || subject === before) return;
    // Keeps a name that the person has given the chat.
    const sessions = await this.queries.fetch(this.conciergeQueries.sessions());
    const isUntouched = sessions.find((session) => session.id === id)?.title === before;
    if (isUntouched) await this.conciergeApi.updateConciergeItemSubject(id, subject.trim());
  }
}
