import { DestroyRef, inject, Injectable } from '@angular/core';
import { stopTracks } from '~/core/media/stop-tracks';
import { encodePcm } from './pcm';

const SAMPLE_RATE = 16_000;
const BUFFER_SIZE = 4096;
const FFT_SIZE = 256;
const CONSTRAINTS = { sampleRate: SAMPLE_RATE, echoCancellation: true, noiseSuppression: true };
/** Inputs to avoid: phones and earphones nearby offer themselves, but sound worse than the device's microphone. */
const BORROWED_INPUT = /iphone|bluetooth|airpods/i;

/** The microphone of one voice visit. It is released when the visit ends, even if the permission comes only later. */
@Injectable()
export class Microphone {
  private readonly destroyRef = inject(DestroyRef);

  private stream?: MediaStream;
  private context?: AudioContext;
  private analyser?: AnalyserNode;
  private readonly bins = new Uint8Array(FFT_SIZE / 2);

  constructor() {
    this.destroyRef.onDestroy(() => {
      stopTracks(this.stream);
      void this.context?.close();
    });
  }

  /** `hear` gets base64 PCM about four times a second. Rejects if no microphone can be had. */
  async start(hear: (pcm: string) => void): Promise<void> {
    await this.take(CONSTRAINTS);
    await this.turnToPreferredInput().catch(() => undefined);
    if (!this.stream || this.destroyRef.destroyed) return;

    const context = (this.context = new AudioContext({ sampleRate: SAMPLE_RATE }));
    this.analyser = new AnalyserNode(context, { fftSize: FFT_SIZE });
    const processor = context.createScriptProcessor(BUFFER_SIZE, 1, 1);
    processor.onaudioprocess = ({ inputBuffer }) => hear(encodePcm(inputBuffer.getChannelData(0)));
    // The processor puts out silence, but runs only while connected to the output.
    context
      .createMediaStreamSource(this.stream)
      .connect(this.analyser)
      .connect(processor)
      .connect(context.destination);
    if (context.state === 'suspended') await context.resume();
  }

  /** How loud each of 128 frequencies is just now, from 0 to 255. */
  spectrum(): Uint8Array {
    this.analyser?.getByteFrequencyData(this.bins);
    return this.bins;
  }

  private async turnToPreferredInput(): Promise<void> {
    const devices = await navigator.mediaDevices.enumerateDevices();
    const preferred = devices.find(
      ({ kind, label }) => kind === 'audioinput' && label && !BORROWED_INPUT.test(label),
    );
    const granted = this.stream?.getAudioTracks()[0]?.getSettings().deviceId;
    if (!preferred || preferred.deviceId === granted || this.destroyRef.destroyed) return;
    await this.take({ ...CONSTRAINTS, deviceId: { exact: preferred.deviceId } });
  }

  private async take(audio: MediaTrackConstraints): Promise<void> {
    const stream = await navigator.mediaDevices.getUserMedia({ audio });
    stopTracks(this.stream);
    this.stream = stream;
    if (this.destroyRef.destroyed) stopTracks(stream);
  }
}
