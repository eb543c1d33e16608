import { Component, computed, inject } from '@angular/core';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { InitialsIconComponent } from '~/ui-kit/layout/initials-icon/initials-icon-component';
import { textOfMarkdown } from '~/ui-kit/layout/markdown/parse-markdown';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ChatConversation } from '../conversation/chat-conversation';
import { PendingAnswer } from '../conversation/pending-answer';
import { collapsedPreview } from './message-rows';
import { TextSpinnerComponent } from './text-spinner-component';

/** The last message in one line, on the closed floating chat. A press anywhere on that chat opens it. */
@Component({
  selector: 'app-collapsed-bar',
  imports: [InitialsIconComponent, TextSpinnerComponent, TranslatePipe],
  template: `
    @if (last(); as last) {
      <button
        type="button"
        [attr.aria-label]="conversation.awaitsAnswer() ? ('The assistant is working' | translate) : null"
      >
        <vesk-initials-icon
          size="small"
          [class.own]="!isPending() && last.role === 'user'"
          [fullName]="(!isPending() && last.senderName) || 'VESK'"
        />
        @if (conversation.awaitsAnswer()) {
          <app-text-spinner />
        } @else {
          <span>{{ preview() }}</span>
        }
      </button>
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: 8px;
      width: 100%;
      padding: 10px 20px 0;
      border: 0;
      background: none;
      color: var(--vesk-text-secondary);
      font: inherit;
      font-size: 13px;
      cursor: pointer;
    }
    span {
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .own {
      background: var(--vesk-accent);
      color: var(--vesk-on-accent);
    }
  `,
})
export class CollapsedBarComponent {
  private readonly sharedLinks = inject(SharedLinkService).cacheSignal;
  protected readonly conversation = inject(ChatConversation);
  protected readonly isPending = inject(PendingAnswer).isShown;

  protected readonly last = computed(() => this.conversation.messages().at(-1));
  protected readonly preview = computed(() => {
    const { role, content = '' } = this.last() ?? {};
    return collapsedPreview(role === 'user' ? content : textOfMarkdown(content), this.sharedLinks());
  });
}
