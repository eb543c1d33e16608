import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import type { SharedInboxMessage } from '~/models/shared-inbox-message';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { AttachmentCarouselComponent } from '../shared/attachments/attachment-carousel-component';
import { MessageFiles } from '../shared/attachments/message-files';
import { CounterProposalNoticeComponent } from '../shared/counter-proposal-notice-component';
import { MessageTextComponent } from '../shared/links/message-text-component';
import { MessageFeedbackComponent } from '../shared/message-feedback-component';
import type { ThreadFrame } from './thread-entries';

/** A message of a thread, on the side of its sender. */
@Component({
  selector: 'app-bubble',
  imports: [
    AttachmentCarouselComponent,
    CounterProposalNoticeComponent,
    ImageComponent,
    InitialsIconComponent,
    MessageFeedbackComponent,
    MessageTextComponent,
    TranslatePipe,
  ],
  template: `
    @let content = message().content;
    @if (!isOwn() && endsGroup()) {
      @let sender = message().from_member;
      <vesk-initials-icon size="small" fullName="{{ sender.first_name }} {{ sender.last_name }}" />
    }
    @let hasFailed = content.phone_status === 'failed';
    <div class="bubble" [class.failed]="hasFailed">
      @if (content.text) {
        <app-message-text [text]="content.text" />
        @if (frame() === 'page') {
          <app-counter-proposal-notice [text]="content.text" />
        }
      }
      @if (content.files?.length) {
        <app-attachment-carousel [files]="content.files" [downloadAction]="files.downloadFile" />
      }
      @if (hasFailed) {
        <p class="failure">
          <vesk-image class="no-margin" width="16" src="assets/img/alert.svg" />
          {{ content.error_message || 'Failed' | translate }}
        </p>
      }
    </div>
    @if (message().was_sent_by === 'concierge') {
      <app-message-feedback [messageId]="message().id">{{
        'Sent by Concierge' | translate
      }}</app-message-feedback>
    }
  `,
  styleUrl: './bubble-component.scss',
  host: { '[class.own]': 'isOwn()', '[class.last]': 'endsGroup()' },
})
export class BubbleComponent {
  protected readonly files = inject(MessageFiles);

  readonly message = input.required<SharedInboxMessage>();
  readonly isOwn = input.required<boolean>();
  readonly endsGroup = input.required<boolean>();
  readonly frame = input.required<ThreadFrame>();
}
