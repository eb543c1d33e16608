import { Injectable, signal } from '@angular/core';
import type { LocalCopy } from './local-copies';

/** One stay in a chat. A send that ends after the person has gone on to another changes nothing there. */
export interface Visit {
  /** Null until the first message has made the chat. */
  sessionId: number | null;
  ticketId?: number;
  /** Messages go out one after the other, so that the second finds the chat that the first has made. */
  lastSend: Promise<boolean>;
}

/** What is on its way to a chat. It outlasts the page: who leaves and returns finds the message that they have sent. */
@Injectable({ providedIn: 'root' })
export class ChatOutbox {
  readonly isForNewChat = signal(false);
  readonly copies = signal<readonly LocalCopy[]>([]);
  readonly sendsUnderWay = signal(0);
  visit: Visit = { sessionId: null, lastSend: Promise.resolve(true) };

  /** What was sent to another chat goes on, but is not shown here. */
  turnTo(sessionId: number | null, isNew = sessionId === null): void {
    this.visit = { sessionId, lastSend: Promise.resolve(true) };
    this.isForNewChat.set(isNew);
    this.copies.set([]);
  }
}
