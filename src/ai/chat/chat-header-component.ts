import { Component, computed, inject, input, output } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { Viewer } from '~/core/session/viewer';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { UtilService } from '~/core/util/util-service';
import { ImageComponent } from '~/ui-kit/elements/image/image-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import { ChatDockService } from './chat-dock-service';
import { ChatConversation } from './conversation/chat-conversation';
import { SessionSelectComponent } from './conversation/session-select-component';
import { OpenConversation } from './open-conversation';

/** The head of the floating and of the docked chat. */
@Component({
  selector: 'app-chat-header',
  imports: [ImageComponent, SessionSelectComponent, SmallButtonComponent, TranslatePipe],
  templateUrl: './chat-header-component.html',
  styleUrl: './chat-header-component.scss',
  // Stops presses at the header: the press that closes the chat would open it again.
  host: { '(click)': '$event.stopPropagation()' },
})
export class ChatHeaderComponent {
  private readonly open = inject(OpenConversation);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);
  protected readonly chatDockService = inject(ChatDockService);
  protected readonly conversation = inject(ChatConversation);

  readonly isDocked = input.required<boolean>();
  readonly closeClick = output();

  protected readonly offersCall = computed(() => this.viewer.isRental() && !!environment.web_site);
  protected readonly isLoading = computed(
    () =>
      (this.conversation.isLoading() || this.open.isLoadingMessages()) && !this.conversation.hasUnconfirmed(),
  );

  protected openScheduleCallModal(): Promise<void> {
    return this.util.openUrl(`${environment.web_site}/demo`);
  }
}
