import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  inject,
  output,
  untracked,
  viewChild,
} from '@angular/core';
import { isoDay } from '~/core/format/days';
import { errorMessage } from '~/core/http/api-error';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { CounterProposalNoticeComponent } from '~/messages/shared/counter-proposal-notice-component';
import { ReadingPlaceDirective } from '~/messages/shared/thread/reading-place-directive';
import { AiLoaderComponent } from '~/ui-kit/layout/ai-loader/ai-loader-component';
import { LoadErrorComponent } from '~/ui-kit/layout/load-error/load-error-component';
import { MessageTimePipe } from '~/ui-kit/layout/pipes/message-time-pipe';
import { VoiceMode } from '../../voice/voice-mode';
import { ChatLinkRedirectService } from '../chat-link-redirect-service';
import { ChatConversation } from '../conversation/chat-conversation';
import { PendingAnswer } from '../conversation/pending-answer';
import { OpenConversation } from '../open-conversation';
import { ChatBubbleComponent } from './chat-bubble-component';
import { messageRows } from './message-rows';
import { TextSpinnerComponent } from './text-spinner-component';

const SETTLED_MS = 100;
/** In px. */
const NEAR_TOP = 100;
const NEAR_END = 50;

/** The chat's messages. The list follows new ones, and loads older ones near its top. */
@Component({
  selector: 'app-message-list',
  imports: [
    AiLoaderComponent,
    ChatBubbleComponent,
    CounterProposalNoticeComponent,
    LoadErrorComponent,
    MessageTimePipe,
    ReadingPlaceDirective,
    TextSpinnerComponent,
    TranslatePipe,
  ],
  templateUrl: './message-list-component.html',
  styleUrl: './message-list-component.scss',
  host: { '(click)': 'followLink($event)' },
})
export class MessageListComponent {
  private readonly chatLinkRedirect = inject(ChatLinkRedirectService);
  private readonly util = inject(UtilService);
  private readonly voice = inject(VoiceMode);
  private readonly place = viewChild.required(ReadingPlaceDirective);
  protected readonly conversation = inject(ChatConversation);
  protected readonly open = inject(OpenConversation);
  protected readonly pending = inject(PendingAnswer);

  /** Emits when a link has opened something inside the application. */
  readonly linkHandled = output();

  protected readonly today = isoDay;
  protected readonly rows = computed(() => messageRows(this.conversation.messages()));
  private readonly newestId = computed(() => this.conversation.messages().at(-1)?.id);
  private settling?: ReturnType<typeof setTimeout>;
  private readonly destroyRef = inject(DestroyRef);

  constructor() {
    afterRenderEffect(() => {
      this.newestId();
      this.conversation.awaitsAnswer();
      this.voice.isVoiceMode();
      untracked(() => this.place().toEnd());
    });
    this.destroyRef.onDestroy(() => clearTimeout(this.settling));
  }

  protected onMoved(area: HTMLElement): void {
    clearTimeout(this.settling);
    this.settling = setTimeout(() => {
      const toEnd = area.scrollHeight - area.scrollTop - area.clientHeight;
      if (area.scrollTop >= NEAR_TOP || toEnd < NEAR_END) return;
      this.open.loadMoreMessages().catch((error: unknown) => this.util.showError(errorMessage(error)));
    }, SETTLED_MS);
  }

  protected async followLink(event: Event): Promise<void> {
    const link = (event.target as Element).closest<HTMLAnchorElement>('app-message-text a');
    if (!link) return;
    event.preventDefault();
    event.stopPropagation();
    const { handled } = await this.chatLinkRedirect.handleLink(link.href);
    if (handled && !this.destroyRef.destroyed) this.linkHandled.emit();
  }
}
