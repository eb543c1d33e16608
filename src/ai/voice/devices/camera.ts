import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';
import { stopTracks } from '~/core/media/stop-tracks';
import { UtilService } from '~/core/util/util-service';
import { GeminiLiveService } from '../live/gemini-live-service';
import { SCAN_REQUEST, VIDEO_CONTEXT } from '../model-texts';
import { frameDifference } from './frame-difference';

const WIDTH = 1280;
const HEIGHT = 720;
const FRAME_MS = 1000;
/** Two pictures that differ by more than this show different things. */
const NEW_SCENE = 0.16;
const SCAN_REST_MS = 5000;

/** The camera of one voice visit. The model gets a frame each second, and is asked to scan when the scene changes. */
@Injectable()
export class Camera {
  private readonly destroyRef = inject(DestroyRef);
  private readonly live = inject(GeminiLiveService);
  private readonly util = inject(UtilService);

  private readonly granted = signal<MediaStream | null>(null);
  private isAsking = false;

  readonly stream = this.granted.asReadonly();
  readonly isVideoOn = computed(() => this.stream() !== null);

  constructor() {
    this.destroyRef.onDestroy(() => this.switchOff());
  }

  async handleVideoClick(): Promise<void> {
    if (this.isVideoOn()) return this.switchOff();
    if (this.isAsking) return;
    this.isAsking = true;
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ video: { facingMode: 'user' } });
      if (this.destroyRef.destroyed) stopTracks(stream);
      else this.granted.set(stream);
    } catch {
      this.util.showError('Unable to access camera');
    } finally {
      this.isAsking = false;
    }
  }

  /** Sends what `video` shows until the returned function is called. */
  streamFrames(video: HTMLVideoElement): () => void {
    const canvas = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
    const context = canvas.getContext('2d', { willReadFrequently: true })!;
    let before: Uint8ClampedArray | undefined;
    let lastScan = Date.now();

    this.live.sendContext(VIDEO_CONTEXT);
    const timer = setInterval(() => {
      if (this.live.isReconnecting() || video.readyState < video.HAVE_CURRENT_DATA) return;
      context.drawImage(video, 0, 0, WIDTH, HEIGHT);
      this.live.sendVideo(canvas.toDataURL('image/jpeg', 1).replace(/^[^,]*,/, ''));

      const pixels = context.getImageData(0, 0, WIDTH, HEIGHT).data;
      if (before && Date.now() - lastScan > SCAN_REST_MS && frameDifference(before, pixels) > NEW_SCENE) {
        lastScan = Date.now();
        this.live.sendText(SCAN_REQUEST);
      }
      before = pixels;
    }, FRAME_MS);
    return () => clearInterval(timer);
  }

  private switchOff(): void {
    stopTracks(this.stream());
    this.granted.set(null);
  }
}
