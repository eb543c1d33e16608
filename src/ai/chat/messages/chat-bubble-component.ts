import { Component, computed, inject, input, output } from '@angular/core';
import type { ChatMessage } from '~/concierge/shared/chat-session';
import { AttachmentCarouselComponent } from '~/messages/shared/attachments/attachment-carousel-component';
import { MessageFiles } from '~/messages/shared/attachments/message-files';
import { CounterProposalNoticeComponent } from '~/messages/shared/counter-proposal-notice-component';
import { extractPaymentLinkUuid } from '~/messages/shared/links/action-links';
import { MessageTextComponent } from '~/messages/shared/links/message-text-component';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { MessageFeedbackComponent } from '~/messages/shared/message-feedback-component';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { FILES_ONLY } from '../conversation/local-copies';
import { OpenConversation } from '../open-conversation';
import { InlinePaymentFormComponent } from './inline-payment-form-component';
import { ownWords } from './message-rows';

/** A message of the chat, on the side of its sender. */
@Component({
  selector: 'app-chat-bubble',
  imports: [
    AiLoaderComponent,
    AttachmentCarouselComponent,
    CounterProposalNoticeComponent,
    InitialsIconComponent,
    InlinePaymentFormComponent,
    MessageFeedbackComponent,
    MessageTextComponent,
  ],
  template: `
    @let shown = message();
    @if (!isOwn() && endsGroup()) {
      @if (isOfAgent()) {
        <vesk-ai-loader colored />
      } @else {
        <vesk-initials-icon [fullName]="shown.senderName || 'VESK'" />
      }
    }
    <div class="bubble">
      @if (text(); as text) {
        <app-message-text
          [text]="text"
          [markdown]="!isOwn()"
          [sharedLinks]="sharedLinks()"
          [keepsPaymentLinks]="isOwn()"
        />
        <app-counter-proposal-notice backPage="notification-center" [text]="text" />
      }
      @if (paymentLinkUuid(); as uuid) {
        @defer (on immediate) {
          <app-inline-payment-form [uuid]="uuid" (paymentSuccess)="paymentSuccess.emit()" />
        }
      }
      @if (shown.attachments.length) {
        <app-attachment-carousel [files]="shown.attachments" [downloadAction]="files.downloadFile" />
      }
    </div>
    @if (isOfAgent()) {
      <app-message-feedback
        takesFocus
        [messageId]="shown.id"
        [given]="open.messageFeedback().get(shown.id)"
        (submitted)="open.setMessageFeedback(shown.id, $event)"
      />
    }
  `,
  styleUrl: './chat-bubble-component.scss',
  host: { '[class.own]': 'isOwn()', '[class.last]': 'endsGroup()' },
})
export class ChatBubbleComponent {
  protected readonly files = inject(MessageFiles);
  protected readonly open = inject(OpenConversation);
  protected readonly sharedLinks = inject(SharedLinkService).cacheSignal;

  readonly message = input.required<ChatMessage>();
  readonly endsGroup = input.required<boolean>();
  readonly paymentSuccess = output();

  protected readonly isOwn = computed(() => this.message().role === 'user');
  protected readonly isOfAgent = computed(() => this.message().userType === 'AiTask');
  protected readonly text = computed(() => {
    const { content } = this.message();
    if (content === FILES_ONLY) return '';
    return this.isOwn() ? ownWords(content) : content;
  });
  /** The user's own messages get no card form: a pasted link may be anybody's. */
  protected readonly paymentLinkUuid = computed(() =>
    this.isOwn() ? null : extractPaymentLinkUuid(this.text(), this.sharedLinks()),
  );
}
