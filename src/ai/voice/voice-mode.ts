import { computed, inject, Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import { OpenConversation } from '../chat/open-conversation';

/** The chat's voice mode: whether it is on, how loud the user is, and when the chat needs more room. */
@Injectable()
export class VoiceMode {
  private readonly open = inject(OpenConversation);

  readonly voiceConnectionStatus = signal<'idle' | 'connecting' | 'connected'>('idle');
  readonly isVoiceMode = computed(() => this.voiceConnectionStatus() !== 'idle');
  /** How loud the user is, from 0 to 1, on every animation frame. Not a signal, so that nothing is rendered. */
  readonly smoothedVolume = new Subject<number>();
  /** Emits when the model shows a card or a form, for which a collapsed chat has no room. */
  readonly needsRoom = new Subject<void>();

  enterVoiceMode(): void {
    this.voiceConnectionStatus.set('connecting');
  }

  exitVoiceMode(): void {
    this.voiceConnectionStatus.set('idle');
    if (this.open.selectedSessionId() !== null) void this.open.refetchMessages();
  }
}
