import { Component, DestroyRef, inject, output, signal } from '@angular/core';
import { environment } from '~/core/environment/environment';
import { errorMessage } from '~/core/http/api-error';
import { AwsService } from '~/core/media/aws-service';
import { stopTracks } from '~/core/media/stop-tracks';
import { onPageHidden, onPageShown } from '~/core/navigation/page-visibility';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ButtonComponent } from '~/ui-kit/elements/button/button-component';
import { ErrorMessageComponent } from '~/ui-kit/elements/error-message/error-message-component';
import { TextComponent } from '~/ui-kit/elements/text/text-component';
import { secretStamp } from './secret-stamp';

type CameraStatus =
  'starting' | 'unavailable' | 'standby' | 'recording' | 'uploading' | 'unsent' | 'recorded';

/** A low rate for the local store: at the usual rate, its 25 MB last 80 seconds. */
const RECORDING = environment.environment === 'local' ? { videoBitsPerSecond: 500_000 } : {};

/** Shows what the camera sees, records it without sound, stores the recording and plays it back. */
@Component({
  selector: 'vesk-camera-preview',
  imports: [ButtonComponent, ErrorMessageComponent, TextComponent, TranslatePipe],
  templateUrl: './camera-preview-component.html',
  styles: `
    .stage {
      position: relative;
      min-height: 339px;
      overflow: hidden;
      border-radius: var(--vesk-radius-md);
      background: var(--vesk-bg-raised);
    }
    video {
      display: block;
      width: 100%;
      min-height: 339px;
      object-fit: cover;
    }
  `,
  host: { class: 'fields', '(document:visibilitychange)': 'followWindow()' },
})
export class CameraPreviewComponent {
  private readonly aws = inject(AwsService);

  /** Emits after each start and stop. */
  readonly status = output<RecordingState>();
  /** The address of the stored recording, once the person is content with it. */
  readonly videoUrl = output<string>();

  protected readonly cameraStatus = signal<CameraStatus>('starting');
  protected readonly stream = signal<MediaStream | null>(null);
  protected readonly awsUrl = signal('');
  protected readonly error = signal('');
  private mediaRecorder?: MediaRecorder;
  private recording = new Blob();
  /** Aborted when the camera is no longer needed, which may be before the person has allowed it. */
  private cameraUse = new AbortController();

  constructor() {
    void this.setStream();
    onPageHidden(() => this.rest());
    onPageShown(() => this.resume());
    inject(DestroyRef).onDestroy(() => {
      if (this.mediaRecorder) this.mediaRecorder.onstop = null;
      this.release();
    });
  }

  private async setStream(): Promise<void> {
    this.release();
    const use = (this.cameraUse = new AbortController()).signal;
    this.error.set('');
    this.cameraStatus.set('starting');
    try {
      if (!navigator.mediaDevices?.getUserMedia) {
        console.warn('getUserMedia() is not supported by your browser');
        throw new Error('This browser cannot record a video.');
      }
      const stream = await navigator.mediaDevices.getUserMedia({
        audio: false,
        video: { width: 300, height: 300, facingMode: 'environment' },
      });
      if (use.aborted) return stopTracks(stream);
      use.addEventListener('abort', () => stopTracks(stream));
      this.mediaRecorder = this.recorderOf(stream);
      this.stream.set(stream);
      this.cameraStatus.set('standby');
    } catch (error) {
      if (use.aborted) return;
      this.release();
      // The browser's own words tell whether the camera is missing or was refused.
      this.error.set((error instanceof DOMException && error.message) || errorMessage(error));
      this.cameraStatus.set('unavailable');
    }
  }

  protected readonly record = () => {
    this.mediaRecorder?.start();
    this.cameraStatus.set('recording');
    this.status.emit('recording');
  };

  protected readonly stop = () => this.mediaRecorder?.stop();

  protected readonly submitVideo = () => this.videoUrl.emit(this.awsUrl());

  // Not awaited: the browser's question about the camera may stay open for long.
  protected readonly tryAgain = () => void this.setStream();

  protected async upload(): Promise<void> {
    this.error.set('');
    this.cameraStatus.set('uploading');
    try {
      const { recording } = this;
      const stored = await this.aws.uploadFileToS3(
        recording,
        `property-recording/${secretStamp()}`,
        recording.type,
      );
      this.awsUrl.set(stored.Location);
      this.cameraStatus.set('recorded');
    } catch (error) {
      this.error.set(errorMessage(error));
      this.cameraStatus.set('unsent');
    }
  }

  protected followWindow(): void {
    if (document.hidden) this.rest();
    else this.resume();
  }

  private recorderOf(stream: MediaStream): MediaRecorder {
    const recorder = new MediaRecorder(stream, RECORDING);
    const recordedChunks: Blob[] = [];
    recorder.ondataavailable = ({ data }) => data.size && recordedChunks.push(data);
    recorder.onstop = () => {
      this.release();
      this.status.emit('inactive');
      const [first] = recordedChunks;
      // Without a picture yet, starts the camera again.
      if (!first) return void this.setStream();
      this.recording = new Blob(recordedChunks, { type: first.type.split(';')[0] || 'video/webm' });
      void this.upload();
    };
    return recorder;
  }

  /** Switches the camera off while nobody looks. A running recording ends and is kept. */
  private rest(): void {
    if (this.cameraStatus() === 'recording') this.stop();
    if (this.cameraStatus() === 'standby') this.cameraStatus.set('starting');
    this.release();
  }

  private resume(): void {
    if (this.cameraStatus() === 'starting') void this.setStream();
  }

  private release(): void {
    this.cameraUse.abort();
    this.stream.set(null);
  }
}
