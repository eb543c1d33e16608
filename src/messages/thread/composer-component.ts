import { Component, computed, DestroyRef, inject, input, output, viewChild } from '@angular/core';
import { errorMessage } from '~/core/http/api-error';
import { PickCancelled } from '~/core/media/file-picker-service';
import { failureWith } from '~/core/util/failure-with';
import { UtilService } from '~/core/util/util-service';
import { MessageInputComponent } from '~/ui-kit/elements/message-input/message-input-component';
import { MessageFiles } from '../shared/attachments/message-files';
import { PendingAttachmentsComponent } from '../shared/attachments/pending-attachments-component';
import { MessageDraft } from './drafts';
import type { Thread } from './thread';
import type { ThreadFrame } from './thread-entries';

/** The input at the foot of a thread, under the files that will go with the message. */
@Component({
  selector: 'app-composer',
  imports: [MessageInputComponent, PendingAttachmentsComponent],
  templateUrl: './composer-component.html',
  styleUrl: './composer-component.scss',
})
export class ComposerComponent {
  private readonly destroyRef = inject(DestroyRef);
  private readonly files = inject(MessageFiles);
  private readonly util = inject(UtilService);
  private readonly box = viewChild.required(MessageInputComponent);

  readonly thread = input.required<Thread | null>();
  readonly frame = input.required<ThreadFrame>();
  readonly sent = output();

  protected readonly draft = computed(() => this.thread()?.draft ?? new MessageDraft());

  /** Focuses the input, except in the phone app, where the keyboard would cover the conversation. */
  focus(): void {
    if (!this.util.isCordova()) this.box().focusInput();
  }

  protected readonly attach = async () => {
    const { attachments } = this.draft();
    try {
      const attachment = await this.files.addAttachment();
      if (attachment.url) attachments.update((all) => [...all, attachment]);
      else this.util.showError('Unable to attach file. Please try again.');
    } catch (error) {
      if (!(error instanceof PickCancelled)) this.util.showError(errorMessage(error));
    }
  };

  // If sending throws, the input keeps its text.
  protected readonly send = async () => {
    const thread = this.thread();
    if (this.frame() === 'page') this.util.closeLastOpenedToast();
    if (!thread) return this.refuse('Please select a pro to continue.');
    if (!thread.draft.text.value.trim() && !thread.draft.attachments().length)
      return this.refuse('Please add a message or attachment to continue.');
    try {
      await thread.send();
    } catch (error) {
      this.util.showError(this.sendFailure(error));
      throw error;
    }
    if (thread !== this.thread() || this.destroyRef.destroyed) return;
    this.sent.emit();
    this.focus();
  };

  private refuse(warning: string): never {
    this.util.showWarning(warning);
    throw new Error(warning);
  }

  private sendFailure(error: unknown): string {
    return this.frame() === 'pane'
      ? failureWith('Error sending message: {message}', error)
      : failureWith('Error sending message. Please try again later. Error message: {message}', error);
  }
}
