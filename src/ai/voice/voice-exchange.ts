import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ChatConversation } from '../chat/conversation/chat-conversation';
import { PendingAnswer } from '../chat/conversation/pending-answer';
import { OpenConversation } from '../chat/open-conversation';
import { AgentAnswers } from './agent-answers';
import { Camera } from './devices/camera';
import { GeminiLiveService } from './live/gemini-live-service';
import { ESCALATED, isSystemCommand, PROCESSING, WAKE_UP } from './model-texts';
import { textOf, type ToolArguments } from './tools/tool-arguments';

const FIRST_WAIT_MS = 4000;
const checkWaitMs = (earlierChecks: number) => Math.min(3000 + 2000 * earlierChecks, 6000);

/**
 * Hands what the user has said to the chat's agent, as if it had been typed, and gives the model the answer to read
 * aloud. The model itself only carries speech in and out.
 */
@Injectable()
export class VoiceExchange {
  private readonly answers = inject(AgentAnswers);
  private readonly camera = inject(Camera);
  private readonly conversation = inject(ChatConversation);
  private readonly open = inject(OpenConversation);
  private readonly pending = inject(PendingAnswer);

  private liveTranscript = '';
  private checkResponseRetryCount = 0;
  private awaitingFirstUserSpeech = true;
  private suppressAudio = false;

  constructor() {
    inject(GeminiLiveService)
      .transcription$.pipe(takeUntilDestroyed())
      .subscribe((piece) => (this.liveTranscript += piece));
  }

  /** Whether the model may be heard: only once it has something to say, and until staff take over. */
  get mayBeHeard(): boolean {
    return !this.awaitingFirstUserSpeech && !this.suppressAudio;
  }

  async sendTranscript(args: ToolArguments): Promise<string> {
    const heard = this.liveTranscript.trim();
    this.liveTranscript = '';
    const unasked = heard ? '' : this.takeUnasked();
    if (unasked) return unasked;

    const utterance = heard || textOf(args['transcript']);
    // Not translated: it is for the model.
    if (isSystemCommand(utterance)) return 'System command received. Do not transcribe system commands.';
    this.awaitingFirstUserSpeech = false;
    if (utterance && utterance !== WAKE_UP) this.handOn(utterance, textOf(args['video_observation']));
    return this.open.isEscalated() ? this.fallSilent() : this.answerWithin(FIRST_WAIT_MS);
  }

  async checkResponse(): Promise<string> {
    if (this.open.isEscalated()) return this.fallSilent();
    if (!this.answers.hasAnswer && !this.answers.isWaiting) {
      const unasked = this.takeUnasked();
      if (unasked) return this.finish(unasked);
      // The model asks until it gets an answer. If none is due, this wait ends with an apology.
      this.answers.waitForAgentResponse();
    }
    const answer = await this.answerWithin(checkWaitMs(this.checkResponseRetryCount));
    if (answer === PROCESSING) this.checkResponseRetryCount++;
    return answer;
  }

  /** Takes what the agent wrote unasked, perhaps before the user spoke: they may have typed, then pressed "Speak". */
  private takeUnasked(): string {
    const message = this.answers.takeUnasked();
    if (message) this.awaitingFirstUserSpeech = false;
    return message;
  }

  private handOn(utterance: string, observation: string): void {
    const videoNote = observation ? `[Video context: ${observation}] ` : '[Video mode enabled] ';
    const text = observation || this.camera.isVideoOn() ? videoNote + utterance : utterance;
    // The wait begins first: the answer may come before the news that the message has arrived.
    const giveUp = this.answers.waitForAgentResponse();
    void this.conversation.send(text, [], utterance).then((isSent) => isSent || giveUp());
  }

  private async answerWithin(limit: number): Promise<string> {
    const answer = await this.answers.pollForAgentResponse(limit);
    return answer === undefined ? PROCESSING : this.finish(answer);
  }

  private fallSilent(): string {
    this.suppressAudio = true;
    this.answers.stopWaiting();
    return this.finish(ESCALATED);
  }

  private finish(answer: string): string {
    // Drops pieces that came after the utterance's tool call: they would be sent again with the next one.
    this.liveTranscript = '';
    this.pending.clear();
    this.checkResponseRetryCount = 0;
    return answer;
  }
}
