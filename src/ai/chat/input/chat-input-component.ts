import {
  afterRenderEffect,
  Component,
  type ElementRef,
  inject,
  input,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { errorMessage } from '~/core/http/api-error';
import { PickCancelled } from '~/core/media/file-picker-service';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { MessageFiles } from '~/messages/shared/attachments/message-files';
import { PendingAttachmentsComponent } from '~/messages/shared/attachments/pending-attachments-component';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { MessageInputComponent } from '~/ui-kit/elements/message-input/message-input-component';
import { VoiceMode } from '../../voice/voice-mode';
import { ChatConversation } from '../conversation/chat-conversation';
import { ChatDraft } from '../conversation/chat-draft';
import { ChatAutosuggestService } from '../suggestions/chat-autosuggest-service';
import { TypeAhead } from '../suggestions/type-ahead';

const MOST_SUGGESTIONS = 6;

/** The box of the chat, under its type-ahead and the files that will go with the message. */
@Component({
  selector: 'app-chat-input',
  imports: [ImageComponent, MessageInputComponent, PendingAttachmentsComponent, TranslatePipe],
  templateUrl: './chat-input-component.html',
  styleUrl: './chat-input-component.scss',
})
export class ChatInputComponent {
  private readonly files = inject(MessageFiles);
  private readonly util = inject(UtilService);
  private readonly box = viewChild(MessageInputComponent);
  private readonly rows = viewChildren<ElementRef<HTMLElement>>('row');
  protected readonly conversation = inject(ChatConversation);
  protected readonly draft = inject(ChatDraft);
  protected readonly voice = inject(VoiceMode);

  readonly placeholder = input.required<string>();

  readonly isPickingAttachment = signal(false);
  protected readonly typeAhead = new TypeAhead((text) => this.write(text));

  constructor() {
    const autosuggestService = inject(ChatAutosuggestService);
    const viewer = inject(Viewer);
    this.draft.text.valueChanges
      .pipe(takeUntilDestroyed())
      .subscribe((text) =>
        this.typeAhead.show(autosuggestService.search(text, MOST_SUGGESTIONS, viewer.isRental())),
      );
    afterRenderEffect(() =>
      this.rows()[this.typeAhead.highlighted()]?.nativeElement.scrollIntoView({ block: 'nearest' }),
    );
  }

  write(text: string): void {
    this.draft.text.setValue(text);
    this.focus();
  }

  focus(): void {
    this.box()?.focusInput();
  }

  protected handleSpeakClick(): void {
    if (this.voice.isVoiceMode()) return this.voice.exitVoiceMode();
    this.box()?.blurInput();
    this.voice.enterVoiceMode();
  }

  /** Does not wait for the answer: the person can write on. */
  protected readonly handleSend = () => this.conversation.sendDraft();

  protected readonly addAttachment = async () => {
    this.isPickingAttachment.set(true);
    try {
      const attachment = await this.files.addAttachment();
      if (attachment.url) this.draft.attachments.update((all) => [...all, attachment]);
      else this.util.showError('Unable to attach file. Please try again.');
    } catch (error) {
      if (!(error instanceof PickCancelled))
        this.util.showError(errorMessage(error, 'Failed to add attachment'));
    } finally {
      this.isPickingAttachment.set(false);
    }
  };
}
