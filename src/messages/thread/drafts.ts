import { Injectable, inject, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { EventsService } from '~/core/events/events-service';
import { overReload } from '~/core/storage/over-reload';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import type { MessageAttachment } from '../shared/attachments/message-files';
import { Delivery } from './delivery';

/** What is being written in one room. */
export class MessageDraft {
  readonly text = new FormControl('', { nonNullable: true });
  readonly attachments = signal<readonly MessageAttachment[]>([]);
  readonly isSending = signal(false);
  readonly delivery = new Delivery();
  /** Set by the room's newest thread: the room may be opened anew while a message is on its way. */
  onSent?: (message: SharedInboxMessage) => void;
}

/** Each room has its own draft, which waits while other rooms and pages are open, and outlives a reload. */
@Injectable({ providedIn: 'root' })
export class Drafts {
  private readonly drafts = new Map<string, MessageDraft>();

  constructor() {
    const left = overReload('message-drafts', () =>
      [...this.drafts].map(([roomKey, { text, attachments }]) => ({
        roomKey,
        text: text.value,
        attachments: attachments(),
      })),
    );
    for (const { roomKey, text, attachments } of left ?? []) {
      const draft = this.of(roomKey);
      draft.text.setValue(text);
      draft.attachments.set(attachments);
    }
    inject(EventsService).subscribe('logout', () => this.drafts.clear());
  }

  of(roomKey: string): MessageDraft {
    const draft = this.drafts.get(roomKey) ?? new MessageDraft();
    this.drafts.set(roomKey, draft);
    return draft;
  }
}
