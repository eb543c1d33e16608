import { Component, DestroyRef, inject, output, signal } from '@angular/core';
import { CameraPreviewComponent } from './camera-preview-component';

const COLORS = ['#88E194', '#53AD53', '#9CF7A4'];
/** A bubble's life in ms; the same number stands in the styles. */
const LIFE = 5000;

const between = (least: number, most: number) => least + Math.random() * (most - least);

function newBubble() {
  const size = `${2 * between(2, 6)}px`;
  const place = () => `calc(7px + (100% - 13px) * ${Math.random()})`;
  const background = COLORS[Math.round(between(0, 2))];
  return { born: Date.now(), style: { width: size, height: size, left: place(), top: place(), background } };
}

/** The camera, with bubbles that appear and fade over its picture while it records. */
@Component({
  selector: 'app-scanner',
  imports: [CameraPreviewComponent],
  template: `
    <vesk-camera-preview (status)="statusChange($event)" (videoUrl)="videoUrl.emit($event)">
      @for (bubble of bubbles(); track bubble) {
        <i class="bubble" [style]="bubble.style"></i>
      }
    </vesk-camera-preview>
  `,
  styles: `
    .bubble {
      position: absolute;
      border-radius: 50%;
      opacity: 0;
      translate: -50% -50%;
      animation: fade 5000ms linear;
    }
    @keyframes fade {
      from {
        opacity: 0.7;
      }
    }
  `,
})
export class ScannerComponent {
  readonly videoUrl = output<string>();

  protected readonly bubbles = signal<ReturnType<typeof newBubble>[]>([]);
  private creationTimer?: ReturnType<typeof setInterval>;

  constructor() {
    inject(DestroyRef).onDestroy(() => clearInterval(this.creationTimer));
  }

  protected statusChange(status: RecordingState): void {
    clearInterval(this.creationTimer);
    if (status !== 'recording') return;
    this.creationTimer = setInterval(
      () =>
        this.bubbles.update((bubbles) => [
          ...bubbles.filter(({ born }) => Date.now() - born < LIFE),
          newBubble(),
        ]),
      between(120, 420),
    );
  }
}
