import { Component, inject, signal } from '@angular/core';
import { ChatDockService } from '~/ai/chat/chat-dock-service';
import { ExpandableChatComponent } from '~/ai/chat/expandable-chat-component';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ExampleComponent } from '../example-component';
import { ExampleGroupComponent } from '../example-group-component';
import { EXAMPLE_SOURCE } from '../example-source';
import source from './chat-examples.html' with { loader: 'text' };

@Component({
  imports: [ButtonComponent, ExampleComponent, ExampleGroupComponent, ExpandableChatComponent],
  templateUrl: './chat-examples.html',
  styles: '.rail { position: fixed; inset: 10px 10px 10px auto; z-index: 20; width: 320px; }',
  providers: [{ provide: EXAMPLE_SOURCE, useValue: source }],
})
export class ChatExamples {
  protected readonly chatDockService = inject(ChatDockService);
  // Shows the real chat, in the window over the other examples.
  protected readonly showChat = signal(false);
  protected readonly toggleChat = () => this.showChat.update((isShown) => !isShown);
}
