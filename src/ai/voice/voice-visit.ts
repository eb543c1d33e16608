import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { LiveServerToolCall } from '@google/genai';
import { ClientService } from '~/account/shared/client-service';
import { Viewer } from '~/core/session/viewer';
import { UtilService } from '~/core/util/util-service';
import { buildAddressName } from '~/properties/shared/property-names';
import { ChatConversation } from '../chat/conversation/chat-conversation';
import { Microphone } from './devices/microphone';
import { SpeechPlayer } from './devices/speech-player';
import { GeminiLiveService } from './live/gemini-live-service';
import { conversationHistory, userContext } from './model-texts';
import { AssetProposals } from './tools/asset-proposals';
import { GeminiToolHandlerService } from './tools/gemini-tool-handler-service';
import { PasswordPrompt } from './tools/password-prompt';
import type { ToolArguments } from './tools/tool-arguments';
import { VoiceExchange } from './voice-exchange';
import { VoiceMode } from './voice-mode';

/** A voice visit, from "Speak" to "Stop": joins live session, microphone, player and tools. */
@Injectable()
export class VoiceVisit {
  private readonly assets = inject(AssetProposals);
  private readonly client = inject(ClientService);
  private readonly conversation = inject(ChatConversation);
  private readonly destroyRef = inject(DestroyRef);
  private readonly exchange = inject(VoiceExchange);
  private readonly live = inject(GeminiLiveService);
  private readonly microphone = inject(Microphone);
  private readonly mode = inject(VoiceMode);
  private readonly passwordPrompt = inject(PasswordPrompt);
  private readonly player = inject(SpeechPlayer);
  private readonly toolHandler = inject(GeminiToolHandlerService);
  private readonly util = inject(UtilService);
  private readonly viewer = inject(Viewer);

  readonly isMuted = signal(false);

  constructor() {
    this.live.audioChunk$.pipe(takeUntilDestroyed()).subscribe((pcm) => {
      if (this.exchange.mayBeHeard) this.player.play(pcm);
    });
    this.live.toolCall$.pipe(takeUntilDestroyed()).subscribe((call) => void this.handleGeminiToolCall(call));
    this.live.error$.pipe(takeUntilDestroyed()).subscribe((message) => this.fail(message));
    this.destroyRef.onDestroy(() => this.live.disconnect());
  }

  async start(): Promise<void> {
    try {
      await this.live.connect();
    } catch {
      return this.fail('Voice connection error');
    }
    if (this.hasEnded()) return;
    void this.sendUserContext();
    try {
      await this.microphone.start((pcm) => {
        // Sends nothing while the model speaks: it would hear itself.
        if (!this.isMuted() && !this.player.isAiSpeaking && !this.hasEnded()) this.live.sendAudio(pcm);
      });
    } catch {
      return this.fail('Microphone access denied');
    }
    if (!this.hasEnded()) this.mode.voiceConnectionStatus.set('connected');
  }

  toggleMute(): void {
    this.isMuted.update((isMuted) => !isMuted);
  }

  private async sendUserContext(): Promise<void> {
    const properties = await this.client.getAddresses().catch(() => []);
    if (this.hasEnded()) return;
    this.live.sendContext(
      userContext({
        name: this.viewer.name(),
        email: localStorage.getItem('customer_email'),
        accountType: this.viewer.accountType(),
        isRental: this.viewer.isRental(),
        properties: properties.map((property) => ({ id: property.id, name: buildAddressName(property) })),
      }),
    );
  }

  private async handleGeminiToolCall({ functionCalls = [] }: LiveServerToolCall): Promise<void> {
    for (const { id = '', name = '', args = {} } of functionCalls) {
      const result = await this.answer(name, args);
      if (this.hasEnded()) return;
      this.live.sendToolResponse(id, name, result);
    }
  }

  private answer(name: string, args: ToolArguments): string | Promise<string> {
    switch (name) {
      case 'send_transcript':
        return this.exchange.sendTranscript(args);
      case 'check_response':
        return this.exchange.checkResponse();
      case 'get_conversation_history':
        return conversationHistory(this.conversation.messages());
      case 'prompt_password_change':
        this.mode.needsRoom.next();
        return this.passwordPrompt.ask();
      case 'add_asset':
        this.mode.needsRoom.next();
        void this.assets.propose(args);
        // Not translated: it is for the model.
        return 'Suggestion shown to user for confirmation. Continue scanning for more assets.';
      default:
        return this.toolHandler.handleToolCall(name, args);
    }
  }

  private fail(message: string): void {
    if (this.hasEnded()) return;
    this.util.showError(message);
    this.mode.exitVoiceMode();
  }

  /** Voice mode may end a moment before its screen. */
  private hasEnded(): boolean {
    return this.destroyRef.destroyed || !this.mode.isVoiceMode();
  }
}
