import { Injectable, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { PageFinder } from '~/core/navigation/page-finder';
import { Handover } from '~/core/storage/handover';
import { WindowService } from '~/core/window/window-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** The ways into the AI chat, which stands beside the page on wide windows and is a page of its own on narrow ones. */
@Injectable({ providedIn: 'root' })
export class ChatOpener {
  private readonly handover = inject(Handover);
  private readonly navCtrl = inject(CustomNavController);
  private readonly panel = inject(RightSidePanelService);
  private readonly windowService = inject(WindowService);

  /** Whether the chat is there to be asked. */
  readonly canAsk = inject(PageFinder).isBuilt('chat');

  /** Puts a request into the chat's input, for the person to send. */
  async ask(message: string): Promise<void> {
    if (this.windowService.isDesktopRes) this.panel.emitSendMessageAction('prefill', message);
    else await this.navCtrl.navigateForward('chat', { prefillMessage: message });
  }

  /** The chat opens on this concierge item when it is next in sight. */
  showNext(sessionId: number): void {
    this.handover.leave('chat', { sessionId });
  }
}
