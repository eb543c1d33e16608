import type { ElementRef } from '@angular/core';
import {
  booleanAttribute,
  Component,
  input,
  linkedSignal,
  viewChild,
  ViewEncapsulation,
} from '@angular/core';
import { TranslatePipe } from '~/core/translation/translate-pipe';
import { ImageComponent } from '../../elements/image/image-component';

/** A video that runs silently by itself until somebody wants to hear it. */
@Component({
  selector: 'vesk-video',
  imports: [ImageComponent, TranslatePipe],
  template: `
    <video
      #video
      loop
      playsinline
      preload="auto"
      [autoplay]="!wantsStill"
      [muted]="isMuted()"
      [controls]="controls()"
      [src]="src()"
      (volumechange)="video.muted || isMuted.set(false)"
    ></video>
    @if (isMuted()) {
      <button type="button" (click)="play()">
        <vesk-image src="assets/svg/volume-high-outline-white.svg" />{{ 'Play with Sound' | translate }}
      </button>
    }
  `,
  styleUrl: './video-component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class VideoComponent {
  readonly src = input.required<string>();
  readonly muted = input(true, { transform: booleanAttribute });
  readonly controls = input(true, { transform: booleanAttribute });

  protected readonly isMuted = linkedSignal(this.muted);
  protected readonly wantsStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
  private readonly video = viewChild.required<ElementRef<HTMLVideoElement>>('video');

  play(): void {
    this.isMuted.set(false);
    const video = this.video().nativeElement;
    video.muted = false;
    void video.play();
  }

  pause(): void {
    this.video().nativeElement.pause();
  }
}
