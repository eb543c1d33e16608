import { Injectable, inject } from '@angular/core';
import { QueryClient, type QuerySource } from '~/core/data/query-client';
import { CommunicationService, type SharedInboxPage } from '../shared/communication-service';
import { Drafts } from './drafts';
import { Thread } from './thread';

export interface ThreadAddress {
  roomKey: string;
  /** If set, the thread holds all messages with this team, whatever the room. */
  teamId?: number;
  /** If set, messages go to this pro, otherwise into the room. */
  proId?: number;
}

/** Makes the thread of a conversation. It is loaded by the `app-thread` that shows it. */
@Injectable({ providedIn: 'root' })
export class Threads {
  private readonly communication = inject(CommunicationService);
  private readonly queries = inject(QueryClient);
  private readonly drafts = inject(Drafts);

  at({ roomKey, teamId, proId }: ThreadAddress): Thread {
    const addressee = proId ? { to_homekeeper_id: proId } : { to_chat_room_key: roomKey };
    const source = (page: number, perPage: number) =>
      this.communication.getSharedInbox(teamId, page, perPage) ??
      this.communication.getProxySharedInbox(roomKey, page, perPage);
    return new Thread(
      {
        read: (page, perPage) => this.read(source(page, perPage)),
        send: (message) => this.communication.sendSharedInboxMessage({ message, ...addressee }),
      },
      this.drafts.of(roomKey),
    );
  }

  /** Reads under a key of its own: otherwise, marking the open room as read would read it again. */
  private read(source: QuerySource<SharedInboxPage>): Promise<SharedInboxPage> {
    return this.queries.fetch({ ...source, key: ['open-threads', ...source.key], keep: 0 }, 0);
  }
}
