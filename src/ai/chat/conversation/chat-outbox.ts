import { Injectable, signal } from '@angular/core';
import type { LocalCopy } from './local-copies';

/** A visit to a chat. A send that ends after the visit changes nothing in the next chat. */
export interface Visit {
  /** Null until the first message has made the chat. */
  sessionId: number | null;
  ticketId?: number;
  /** Whether the last message was sent. The next one waits for this: the first has to make the chat. */
  lastSend: Promise<boolean>;
}

/** Keeps the messages on their way to a chat: people who leave the page and return find what they have sent. */
@Injectable({ providedIn: 'root' })
export class ChatOutbox {
  readonly isForNewChat = signal(false);
  readonly copies = signal<readonly LocalCopy[]>([]);
  readonly sendsUnderWay = signal(0);
  visit: Visit = { sessionId: null, lastSend: Promise.resolve(true) };

  /** Begins a visit to a chat. Messages to the former chat are still sent, but no longer shown. */
  turnTo(sessionId: number | null, isNew = sessionId === null): void {
    this.visit = { sessionId, lastSend: Promise.resolve(true) };
    this.isForNewChat.set(isNew);
    this.copies.set([]);
  }
}
