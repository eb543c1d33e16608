import { Injectable, inject } from '@angular/core';
import { allOrFirstFailure } from '~/core/data/all-or-first-failure';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { MONEY } from '~/core/data/query-keys';
import { api } from '~/core/http/api';
import { isRefusal } from '~/core/http/api-error';
import { HttpClientService } from '~/core/http/http-client-service';
import type { ListPage } from '~/core/http/list-page';
import { VeskStorage } from '~/core/storage/vesk-storage';
import type { ChatAssignee, ChatRoom } from '~/models/chat-room';
import type { LatestMessagesEntry } from '~/models/latest-messages-entry';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import type { SharedInboxSendRequest } from '../send-request';
import { type ProxyNumber, formatSmartNumber } from './proxy-number';

/** A page of messages, the oldest first. The first page holds the newest messages. */
export type SharedInboxPage = ListPage<SharedInboxMessage>;

const UNDELIVERED = "We couldn't send your message, please try again later!";
const WHOLE_THREAD = { includes: ['metadata', 'chat_room_key'], add_chat_suggestions: true };

/** The conversations of the account and the numbers that they go through. */
@Injectable({ providedIn: 'root' })
export class CommunicationService {
  private readonly http = inject(HttpClientService);
  private readonly queries = inject(QueryClient);
  private readonly storage = inject(VeskStorage);

  readonly proxyNumbers: QuerySource<ProxyNumber[]> = {
    key: ['proxy-numbers'],
    fetch: async () =>
      this.keep(await this.http.get('api/v1/customer/shared-inbox/list-proxy-numbers?includes=chat_rooms')),
    age: 600_000,
  };

  getProxyNumbers(): Promise<ProxyNumber[]> {
    return this.queries.fetch(this.proxyNumbers);
  }

  /** Every conversation with its last message. The period counts only if both of its dates are given. */
  getAllMessages({ fromDate, untilDate }: { fromDate?: string; untilDate?: string } = {}): QuerySource<
    LatestMessagesEntry[]
  > {
    const period =
      fromDate && untilDate ? { 'filters[from_date]': fromDate, 'filters[until_date]': untilDate } : {};
    return {
      key: ['messages', 'latest', period],
      fetch: () => this.http.get(api`api/v1/customer/shared-inbox/latest-messages?${period}`),
    };
  }

  /** The conversation with a pro's team, including those about its jobs. Null without a team. */
  getSharedInbox(teamId: number | null | undefined, page = 1, perPage = 50) {
    return teamId ? this.thread({ 'filters[team_id]': teamId, page, per_page: perPage }) : null;
  }

  /** The conversation of one room, of any kind. */
  getProxySharedInbox(roomKey: string, page = 1, perPage = 50) {
    return this.thread({ 'filters[chat_room_key]': roomKey, page, per_page: perPage });
  }

  /** Like `getProxySharedInbox`, but in one piece. Null without a key. */
  getSharedInboxWithChatRoomKey(roomKey: string | null | undefined) {
    return roomKey ? this.thread({ 'filters[chat_room_key]': roomKey }) : null;
  }

  /** All that was written about these jobs. Null without a job. */
  getJobMessages(jobIds: readonly number[]) {
    return jobIds.length ? this.thread({ 'filters[job_ids]': jobIds }) : null;
  }

  /** The messages of a conversation by its id, in the reverse of the back end's order. */
  async getMessages(id: number): Promise<SharedInboxMessage[]> {
    const path = api`api/v1/customer/communication/${id}/messages`;
    return (await this.http.get<SharedInboxMessage[]>(path)).reverse();
  }

  /** Also rejects if the back end has taken the message but could not deliver it. */
  async sendSharedInboxMessage(request: SharedInboxSendRequest): Promise<SharedInboxMessage> {
    const reply = await this.http.post<SharedInboxMessage & { data?: { message?: string } }>(
      'api/v1/customer/shared-inbox/send-message',
      request,
    );
    if (reply.data?.message === UNDELIVERED) throw new Error(UNDELIVERED);
    this.queries.invalidate(['messages']);
    return reply;
  }

  /** The list of conversations shows the messages as read at once. */
  async markMessagesAsRead(roomKeys: readonly string[]): Promise<void> {
    const { key } = this.getAllMessages();
    const read = (room: ChatRoom) =>
      roomKeys.includes(room.key)
        ? { ...room, last_chat_room_message: { ...room.last_chat_room_message, is_read: true } }
        : room;
    const entries = this.queries
      .get<LatestMessagesEntry[]>(key)
      ?.map((entry) => ({ ...entry, chat_rooms: entry.chat_rooms.map(read) }));
    if (entries) this.queries.set(key, entries);

    await this.http.post('api/v1/customer/shared-inbox/mark-chat-as-read', {
      chat_room_keys: [...new Set(roomKeys)],
    });
    this.queries.invalidate(['messages'], ['schedule']);
  }

  /** Resolves once the lists on the screen show the new assignee. */
  async assignChat(roomKey: string, id: number, type: ChatAssignee['type']): Promise<void> {
    await this.http.post('api/v1/customer/shared-inbox/assign-chat', {
      chat_room_key: roomKey,
      assign_to: { id, type },
    });
    await this.queries.refresh(['messages', 'latest'], ['proxy-numbers']);
  }

  /** The account's number of this kind, bought only if there is none, however often somebody asks. */
  async obtainProxyNumber(type: ProxyNumber['number_type']): Promise<ProxyNumber> {
    const find = async () =>
      (await this.queries.fetch(this.proxyNumbers, 0)).find(({ number_type }) => number_type === type);
    const known = await find();
    if (known) return known;
    try {
      return await this.createProxyNumber(type);
    } catch (error) {
      // Looks for a number that was bought although the answer was lost.
      const bought = isRefusal(error) ? undefined : await find();
      if (bought) return bought;
      throw error;
    }
  }

  /** Like `obtainProxyNumber`, but for several kinds. Rejects if one fails, but buys the others. */
  async obtainProxyNumbers(types: readonly ProxyNumber['number_type'][]): Promise<void> {
    await allOrFirstFailure(types.map((type) => this.obtainProxyNumber(type)));
  }

  /** Charges the account. */
  private async createProxyNumber(type: ProxyNumber['number_type']): Promise<ProxyNumber> {
    try {
      return await this.http.post<ProxyNumber>('api/v1/customer/shared-inbox/create-proxy-number', {
        number_type: type,
        type,
      });
    } finally {
      // Even after a failure, the account may have been charged.
      this.queries.invalidate(['proxy-numbers'], ...MONEY);
    }
  }

  private thread(wish: Record<string, string | number | readonly number[]>): QuerySource<SharedInboxPage> {
    return {
      key: ['messages', 'thread', wish],
      fetch: () =>
        this.http.getPage(api`api/v1/customer/shared-inbox/messages?${{ ...wish, ...WHOLE_THREAD }}`),
    };
  }

  /** Stores the numbers: the messages page shows them until new ones have loaded. */
  private async keep(numbers: ProxyNumber[]): Promise<ProxyNumber[]> {
    const shown = (type: ProxyNumber['number_type']) =>
      formatSmartNumber(numbers.find((number) => number.number_type === type)?.phone_number ?? '');
    localStorage.setItem('cachedGuestNumber', shown('guest'));
    localStorage.setItem('cachedProNumber', shown('homekeeper'));
    await this.storage.save('hasClientSmartNumber', shown('guest') !== '');
    return numbers;
  }
}
