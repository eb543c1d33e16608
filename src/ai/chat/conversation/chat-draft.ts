import { Injectable, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import type { MessageAttachment } from '~/messages/shared/attachments/message-files';

export interface Written {
  text: string;
  attachments: readonly MessageAttachment[];
}

/** What stands in the chat's box. It outlasts the page, which a phone ends for every link that is followed. */
@Injectable({ providedIn: 'root' })
export class ChatDraft {
  readonly text = new FormControl('', { nonNullable: true });
  readonly attachments = signal<readonly MessageAttachment[]>([]);
  /** The billing item that the new chat will be about. */
  metadata?: object;
  /** It was begun in a new chat, and must not turn up in an old one. */
  isForNewChat = false;

  isEmpty(): boolean {
    return !this.text.value.trim() && !this.attachments().length;
  }

  take(): Written {
    const written = { text: this.text.value.trim(), attachments: this.attachments() };
    this.text.setValue('');
    this.attachments.set([]);
    return written;
  }

  /** Before whatever has been written since. */
  putBack({ text, attachments }: Written): void {
    this.text.setValue([text, this.text.value].filter(Boolean).join('\n'));
    this.attachments.update((newer) => [...attachments, ...newer]);
  }
}
