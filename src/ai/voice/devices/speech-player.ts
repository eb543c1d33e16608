import { DestroyRef, inject, Injectable } from '@angular/core';
import { decodePcm } from './pcm';

const SAMPLE_RATE = 24_000;

/** Plays the model's speech. Its chunks come in bursts, and are lined up on the audio clock. */
@Injectable()
export class SpeechPlayer {
  private context?: AudioContext;
  /** Where the last chunk ends, in seconds of the context's clock. */
  private cursor = 0;
  private readonly playing = new Set<AudioBufferSourceNode>();

  constructor() {
    inject(DestroyRef).onDestroy(() => void this.context?.close());
  }

  get isAiSpeaking(): boolean {
    return this.playing.size > 0;
  }

  play(pcm: string): void {
    const samples = decodePcm(pcm);
    if (!samples.length) return;
    const context = (this.context ??= new AudioContext({ sampleRate: SAMPLE_RATE }));
    // Resumes a suspended context: no chunk would end, and the microphone waits for that.
    if (context.state !== 'running') void context.resume();
    const buffer = context.createBuffer(1, samples.length, SAMPLE_RATE);
    buffer.copyToChannel(samples, 0);

    const source = new AudioBufferSourceNode(context, { buffer });
    source.connect(context.destination);
    source.onended = () => this.playing.delete(source);
    this.playing.add(source);
    const start = Math.max(context.currentTime, this.cursor);
    source.start(start);
    this.cursor = start + buffer.duration;
  }
}
