import { inject, Injectable, signal } from '@angular/core';
import type { FunctionResponse, LiveServerMessage, LiveServerToolCall } from '@google/genai';
import { firstValueFrom, from, Subject, timeout, timer } from 'rxjs';
import { EphemeralTokenService } from './ephemeral-token-service';
import { LiveClient, type LiveSession } from './live-client';
import {
  LIVE_EARLY_TOOL_CALL_WINDOW_MS,
  LIVE_RECONNECT_ATTEMPTS,
  LIVE_RECONNECT_BASE_DELAY_MS,
} from './live-instructions';

const OPENING_TIME_LIMIT = 20_000;

/** A voice connection, from `connect` to `disconnect`. Late work stops if its line is no longer the current one. */
interface Line {
  session?: LiveSession;
  resumptionHandle?: string;
  connectedAt: number;
  /** Answers that wait after a lost connection until `settle` sends them. */
  heldAnswers?: FunctionResponse[];
}

/** The session with the live speech model. It resumes by itself when the connection drops. */
@Injectable({ providedIn: 'root' })
export class GeminiLiveService {
  private readonly client = inject(LiveClient);
  private readonly tokens = inject(EphemeralTokenService);

  private line?: Line;
  private readonly connected = signal(false);
  private readonly reconnecting = signal(false);
  private readonly settled = signal(false);

  /** Stays true while reconnecting. */
  readonly isConnected = this.connected.asReadonly();
  readonly isReconnecting = this.reconnecting.asReadonly();
  /** False for the first seconds of a session: only the call for the chat's history is answered then. */
  readonly acceptsCalls = this.settled.asReadonly();

  /** The model's speech: base64 of 16-bit PCM at 24 kHz. */
  readonly audioChunk$ = new Subject<string>();
  readonly toolCall$ = new Subject<LiveServerToolCall>();
  readonly modelTranscription$ = new Subject<string>();
  /** Pieces of what the user says. */
  readonly transcription$ = new Subject<string>();
  readonly turnComplete$ = new Subject<void>();
  readonly error$ = new Subject<string>();

  /** Rejects if no session can be had. A `disconnect` meanwhile leaves nothing open. */
  async connect(): Promise<void> {
    this.disconnect();
    const line: Line = (this.line = { connectedAt: 0 });
    const token = await this.tokens.getToken();
    if (line === this.line) await this.connectSession(line, token);
    // Not translated: it is for the model.
    if (line === this.line) this.sendText('Session started.');
  }

  disconnect(): void {
    const session = this.line?.session;
    this.line = undefined;
    session?.close();
    this.connected.set(false);
    this.settled.set(false);
    this.reconnecting.set(false);
  }

  sendAudio(data: string): void {
    this.line?.session?.sendRealtimeInput({ audio: { data, mimeType: 'audio/pcm;rate=16000' } });
  }

  sendVideo(data: string): void {
    this.line?.session?.sendRealtimeInput({ video: { data, mimeType: 'image/jpeg' } });
  }

  /** Sends a text that the model answers. */
  sendText(text: string): void {
    this.line?.session?.sendClientContent({ turns: userTurn(text), turnComplete: true });
  }

  /** Sends a text without asking for an answer. */
  sendContext(text: string): void {
    this.line?.session?.sendClientContent({ turns: userTurn(text), turnComplete: false });
  }

  sendToolResponse(id: string, name: string, result: string): void {
    // The text is not logged: it may hold door codes.
    console.debug('[Voice SendToolResponse]', name, result.length);
    const answer = { id, name, response: { result } };
    if (this.line?.heldAnswers) this.line.heldAnswers.push(answer);
    else this.line?.session?.sendToolResponse({ functionResponses: [answer] });
  }

  private async connectSession(line: Line, token: string): Promise<void> {
    let session: LiveSession | undefined = undefined;
    const isOpen = () => line === this.line && !!session && session === line.session;
    // Keeps the first messages: the client delivers them before the session.
    const firstMessages: LiveServerMessage[] = [];
    const opening = this.client.open(token, line.resumptionHandle, {
      onmessage: (message) => {
        if (isOpen()) this.handleServerMessage(line, message);
        else if (!session) firstMessages.push(message);
      },
      onerror: () => {
        if (isOpen()) this.error$.next('Voice connection error');
      },
      onclose: () => {
        if (isOpen()) void this.attemptReconnection(line, token);
      },
    });
    try {
      session = await firstValueFrom(from(opening).pipe(timeout(OPENING_TIME_LIMIT)));
    } catch (error) {
      opening.then((late) => late.close()).catch(() => undefined);
      throw error;
    }
    if (line !== this.line) return session.close();

    line.session = session;
    line.connectedAt = Date.now();
    this.connected.set(true);
    this.reconnecting.set(false);
    setTimeout(() => isOpen() && this.settle(line), LIVE_EARLY_TOOL_CALL_WINDOW_MS);
    for (const message of firstMessages) this.handleServerMessage(line, message);
  }

  private handleServerMessage(line: Line, message: LiveServerMessage): void {
    const { sessionResumptionUpdate, toolCall, serverContent } = message;
    if (sessionResumptionUpdate?.newHandle) {
      line.resumptionHandle = sessionResumptionUpdate.newHandle;
      return;
    }
    const elapsed = Date.now() - line.connectedAt;
    const asksForHistory = toolCall?.functionCalls?.some(({ name }) => name === 'get_conversation_history');
    if (toolCall && !asksForHistory && elapsed < LIVE_EARLY_TOOL_CALL_WINDOW_MS) {
      console.warn(`[GeminiLive] Dropping hallucinated tool call received ${elapsed}ms after connection`);
      return;
    }

    const { modelTurn, outputTranscription, inputTranscription, turnComplete } = serverContent ?? {};
    for (const { inlineData } of modelTurn?.parts ?? []) {
      if (inlineData?.data) this.audioChunk$.next(inlineData.data);
    }
    if (toolCall) this.toolCall$.next(toolCall);
    if (outputTranscription?.text) this.modelTranscription$.next(outputTranscription.text);
    if (inputTranscription?.text) this.transcription$.next(inputTranscription.text);
    if (turnComplete) this.turnComplete$.next();
  }

  private async attemptReconnection(line: Line, token: string): Promise<void> {
    line.session = undefined;
    line.heldAnswers ??= [];
    this.settled.set(false);
    this.reconnecting.set(true);
    for (let attempt = 0; attempt < LIVE_RECONNECT_ATTEMPTS; attempt++) {
      await firstValueFrom(timer(LIVE_RECONNECT_BASE_DELAY_MS * 2 ** attempt));
      if (line !== this.line) return;
      try {
        return await this.connectSession(line, token);
      } catch {
        if (line !== this.line) return;
      }
    }
    this.disconnect();
    this.error$.next('Voice connection lost');
  }

  /** Sends the held answers, for which a resumed model waits. If they came sooner, its next call would be dropped. */
  private settle(line: Line): void {
    for (const answer of line.heldAnswers ?? [])
      line.session?.sendToolResponse({ functionResponses: [answer] });
    line.heldAnswers = undefined;
    this.settled.set(true);
  }
}

const userTurn = (text: string) => [{ role: 'user', parts: [{ text }] }];
