import { Injectable, signal } from '@angular/core';
import { FormControl } from '@angular/forms';
import { overReload } from '~/core/storage/over-reload';
import type { MessageAttachment } from '~/messages/shared/attachments/message-files';

interface Content {
  text: string;
  attachments: readonly MessageAttachment[];
}

export interface Written extends Content {
  /** Null for a new chat. */
  chatId: number | null;
}

const NOTHING: Content = { text: '', attachments: [] };

/** Keeps what stands in each chat's box, over a reload and while a phone shows another page. */
@Injectable({ providedIn: 'root' })
export class ChatDraft {
  readonly text = new FormControl('', { nonNullable: true });
  readonly attachments = signal<readonly MessageAttachment[]>([]);
  /** The billing item that the new chat will be about. */
  metadata?: object;
  /**
   * The chat of the draft. Undefined until the chats are known: text typed before then goes to the first chat shown.
   */
  private chatId?: number | null;
  private others = new Map<number | null, Content>();

  constructor() {
    const left = overReload('chat-draft', () => ({
      ...this.content(),
      metadata: this.metadata,
      chatId: this.chatId,
      others: [...this.others],
    }));
    if (!left) return;
    this.show(left);
    this.metadata = left.metadata;
    this.chatId = left.chatId;
    this.others = new Map(left.others);
  }

  isEmpty(): boolean {
    return !this.text.value.trim() && !this.attachments().length;
  }

  isForNewChat(): boolean {
    return this.chatId === null;
  }

  turnTo(chatId: number | null): void {
    const before = this.chatId;
    this.chatId = chatId;
    if (before === undefined || before === chatId) return;
    this.others.set(before, this.content());
    this.show(this.others.get(chatId) ?? NOTHING);
    this.others.delete(chatId);
    this.metadata = undefined;
  }

  /** Gives the draft to the new chat: the person may have typed on while the chat was made. */
  follow(chatId: number): void {
    if (this.isForNewChat()) this.chatId = chatId;
    this.metadata = undefined;
  }

  take(): Written {
    const written = { ...this.content(), text: this.text.value.trim(), chatId: this.chatId ?? null };
    this.show(NOTHING);
    return written;
  }

  /** Puts an unsent message back into its chat's box, before any newer text. */
  giveBack({ chatId, text, attachments }: Written): void {
    const isShown = chatId === this.chatId;
    const newer = isShown ? this.content() : (this.others.get(chatId) ?? NOTHING);
    const joined = {
      text: [text, newer.text].filter(Boolean).join('\n'),
      attachments: [...attachments, ...newer.attachments],
    };
    if (isShown) this.show(joined);
    else this.others.set(chatId, joined);
  }

  private content(): Content {
    return { text: this.text.value, attachments: this.attachments() };
  }

  private show({ text, attachments }: Content): void {
    this.text.setValue(text);
    this.attachments.set(attachments);
  }
}
