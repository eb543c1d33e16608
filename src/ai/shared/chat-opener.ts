import { Injectable, inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';

/** What the chat page can be opened with: a text for a new chat, or the concierge item to show. */
export interface ChatParams {
  prefillMessage?: string;
  /** The billing item that the text is about. */
  metadata?: object;
  sessionId?: number;
}

/** Opens the AI chat from other pages. */
@Injectable({ providedIn: 'root' })
export class ChatOpener {
  private readonly navCtrl = inject(CustomNavController);

  /** Opens a new chat with a request in its box, for the person to send. */
  async ask(prefillMessage: string, metadata?: object): Promise<void> {
    // `askedAt` makes the values new: with the same values, an open chat page would stay as it is.
    await this.navCtrl.navigateForward('chat', { prefillMessage, metadata, askedAt: Date.now() });
  }
}
