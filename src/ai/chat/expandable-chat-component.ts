import {
  afterNextRender,
  booleanAttribute,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent, merge } from 'rxjs';
import { isModalOpen } from '~/core/modal/open-modals';
import { sharedLinkUuids } from '~/messages/shared/links/action-links';
import { SharedLinkService } from '~/messages/shared/links/shared-link-service';
import { VoiceOrbComponent } from '../voice/screen/voice-orb-component';
import { VoiceOutletComponent } from '../voice/screen/voice-outlet-component';
import { VoiceMode } from '../voice/voice-mode';
import { ChatHeaderComponent } from './chat-header-component';
import { ChatLinkRedirectService } from './chat-link-redirect-service';
import { ChatConversation } from './conversation/chat-conversation';
import { PendingAnswer } from './conversation/pending-answer';
import { ChatInputComponent } from './input/chat-input-component';
import { CollapsedBarComponent } from './messages/collapsed-bar-component';
import { MessageListComponent } from './messages/message-list-component';
import { OpenConversation } from './open-conversation';
import { SuggestionPillsComponent } from './suggestions/suggestion-pills-component';

/**
 * The chat with the assistant. It floats at the foot of the window and opens at a press, unless it is docked or the
 * full page: then it fills its place and is always open. A full page brings its own header.
 *
 *     <vesk-expandable-chat [isDocked]="chatDockService.isEffectivelyDocked()" />
 */
@Component({
  selector: 'vesk-expandable-chat',
  imports: [
    ChatHeaderComponent,
    ChatInputComponent,
    CollapsedBarComponent,
    MessageListComponent,
    SuggestionPillsComponent,
    VoiceOrbComponent,
    VoiceOutletComponent,
  ],
  providers: [ChatConversation, PendingAnswer, VoiceMode],
  templateUrl: './expandable-chat-component.html',
  styleUrl: './expandable-chat-component.scss',
  host: {
    '[class.expanded]': 'isOpen()',
    '[class.floating]': 'isFloating()',
    '[class.docked]': 'isDocked()',
    '[class.full-page]': 'isFullPage()',
    '[class.voice-mode]': 'voice.isVoiceMode()',
    '(click)': 'isOpen() || openChat()',
    '(mousedown)': 'preserveInputFocus($event)',
  },
})
export class ExpandableChatComponent {
  private readonly chatLinkRedirect = inject(ChatLinkRedirectService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly open = inject(OpenConversation);
  private readonly sharedLinks = inject(SharedLinkService);
  private readonly chatInput = viewChild(ChatInputComponent);
  protected readonly voice = inject(VoiceMode);
  readonly conversation = inject(ChatConversation);

  readonly placeholderText = input('What can we do for you?');
  readonly isDocked = input(false, { transform: booleanAttribute });
  readonly isFullPage = input(false, { transform: booleanAttribute });
  /** Opens a new chat with this text in its box. */
  readonly prefillMessage = input<string | null>();
  /** The text of a sent message, empty if it is only files. */
  readonly messageSent = outputFromObservable(this.conversation.sent);

  private readonly isExpanded = signal(false);
  protected readonly isFloating = computed(() => !this.isDocked() && !this.isFullPage());
  readonly isOpen = computed(() => this.isExpanded() || !this.isFloating());
  /** Whether the messages of an earlier visit are being read again. The chat shows them meanwhile. */
  readonly isManualRefreshing = signal(false);
  protected readonly showsSuggestions = computed(
    () =>
      this.conversation.isCreatingNewChat() &&
      !this.conversation.messages().length &&
      !this.voice.isVoiceMode(),
  );

  constructor() {
    effect(() => {
      const text = this.prefillMessage();
      if (text) untracked(() => this.setMessageAndOpen(text));
    });
    effect(() => {
      // Expands a docked chat, so that it is open after undocking.
      if (this.isDocked()) this.isExpanded.set(true);
    });
    effect(() => this.open.setPollingEnabled(this.isOpen() && this.conversation.currentSessionId() !== null));
    effect(() => {
      const uuids = this.conversation.messages().flatMap(({ content }) => sharedLinkUuids(content));
      for (const uuid of uuids) this.sharedLinks.fetchAndCache(uuid);
    });

    this.conversation.chosen.pipe(takeUntilDestroyed()).subscribe(() => this.chatInput()?.focus());
    merge(this.conversation.sent, this.voice.needsRoom)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.isExpanded.set(true));
    fromEvent(document, 'click', { capture: true })
      .pipe(takeUntilDestroyed())
      .subscribe((event) => this.closeOnOutsideClick(event));

    const hasSelection = this.conversation.currentSessionId() !== null;
    afterNextRender(() => {
      this.checkAutoOpen();
      if (!this.isFullPage()) return;
      this.chatInput()?.focus();
      if (hasSelection) void this.refresh();
    });
    inject(DestroyRef).onDestroy(() => this.open.setPollingEnabled(false));
  }

  openChat(): void {
    this.isExpanded.set(true);
    this.chatInput()?.focus();
    if (!this.conversation.sessions().length) void this.conversation.sessionList.refetch();
    void this.open.refetchMessages();
  }

  closeChat(): void {
    if (!this.isFloating()) return;
    this.isExpanded.set(false);
    this.conversation.forgetLocalCopies();
  }

  setMessageAndOpen(text: string, metadata?: object): void {
    this.conversation.prefill(text, metadata);
    this.isExpanded.set(true);
  }

  protected preserveInputFocus(event: MouseEvent): void {
    const isWriting = document.activeElement?.matches('app-chat-input textarea');
    const pressed = event.target as Element;
    if (!this.isOpen() || !isWriting || pressed.closest('input, textarea, select')) return;
    const isOnText = pressed.closest('app-message-text') && matchMedia('(pointer: fine)').matches;
    if (!isOnText) return event.preventDefault();
    // With a mouse, people can select a message's text to copy it. After a mere press, the box gets the focus back.
    const endPress = () => getSelection()?.isCollapsed && this.chatInput()?.focus();
    addEventListener('mouseup', endPress, { once: true });
  }

  private checkAutoOpen(): void {
    if (!this.chatLinkRedirect.takeAutoOpen()) return;
    this.openChat();
    void this.conversation.sessionList.refetch();
  }

  private async refresh(): Promise<void> {
    this.isManualRefreshing.set(true);
    await this.open.refetchMessages();
    this.isManualRefreshing.set(false);
  }

  private closeOnOutsideClick({ target }: Event): void {
    if (!this.isExpanded() || isModalOpen() || this.chatInput()?.isPickingAttachment()) return;
    const isOutside =
      target instanceof Element &&
      !this.element.contains(target) &&
      !target.closest('.cdk-overlay-container');
    if (isOutside) this.closeChat();
  }
}
