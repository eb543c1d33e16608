import { Component, effect, inject, signal, untracked, viewChild } from '@angular/core';
import { closeOnBack } from '~/core/navigation/close-on-back';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';
import { PageHeaderComponent } from '~/shell/page-header/page-header-component';
import { BottomNavComponent } from '~/shell/tabs/bottom-nav-component';
import { TopNavComponent } from '~/shell/top-nav/top-nav-component';
import { SmallButtonComponent } from '~/ui-kit/layout/small-button/small-button-component';
import type { ChatParams } from '../../shared/chat-opener';
import { SessionSelectComponent } from '../conversation/session-select-component';
import { ExpandableChatComponent } from '../expandable-chat-component';
import { ChatHistoryComponent } from './chat-history-component';
import { keyboardVisibility } from './keyboard-visibility';

/** The home of the assistant. Parameters: `ChatParams`, which are removed once they are used. */
@Component({
  selector: 'app-chat',
  imports: [
    BottomNavComponent,
    ChatHistoryComponent,
    ExpandableChatComponent,
    PageHeaderComponent,
    SessionSelectComponent,
    SmallButtonComponent,
    TopNavComponent,
  ],
  templateUrl: './chat-page.html',
  styleUrl: './chat-page.scss',
})
export class ChatPage {
  private readonly params = inject(PageParams);
  private readonly hostedChat = viewChild(ExpandableChatComponent);
  protected readonly window = inject(WindowService);

  protected readonly historyPanelOpen = signal(false);
  protected readonly isKeyboardVisible = keyboardVisibility();

  constructor() {
    closeOnBack(
      () => this.historyPanelOpen() && !this.window.isDesktopRes,
      () => this.historyPanelOpen.set(false),
    );
    effect(() => {
      const chat = this.hostedChat();
      const { prefillMessage, metadata, sessionId } = this.params.all() as ChatParams;
      if (!chat || !(prefillMessage || sessionId)) return;
      untracked(() => {
        if (prefillMessage) chat.setMessageAndOpen(prefillMessage, metadata);
        else if (sessionId) chat.conversation.expectSession(sessionId);
        this.params.set({
          prefillMessage: undefined,
          metadata: undefined,
          sessionId: undefined,
          askedAt: undefined,
        });
      });
    });
  }
}
