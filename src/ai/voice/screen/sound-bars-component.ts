import { Component, type ElementRef, inject, viewChildren } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { animationFrames, finalize } from 'rxjs';
import { Microphone } from '../devices/microphone';
import { VoiceMode } from '../voice-mode';

const BARS = 11;
const MIDDLE = (BARS - 1) / 2;
/** Speech lies in the lower half of the spectrum. */
const SHOWN_BINS = 64;

/** Bars that follow the microphone. Their styles are set directly, so that the chat is not rendered each frame. */
@Component({
  selector: 'app-sound-bars',
  template: `
    @for (index of barIndices; track index) {
      <span #bar></span>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: 3px;
      height: 28px;
      contain: layout;
    }
    span {
      width: 3px;
      height: 3px;
      border-radius: 2px;
      background: var(--vesk-accent);
    }
  `,
})
export class SoundBarsComponent {
  private readonly microphone = inject(Microphone);
  private readonly mode = inject(VoiceMode);
  private readonly bars = viewChildren<ElementRef<HTMLElement>>('bar');

  protected readonly barIndices = Array.from({ length: BARS }, (_, index) => index);
  private volume = 0;

  constructor() {
    animationFrames()
      .pipe(
        takeUntilDestroyed(),
        finalize(() => this.mode.smoothedVolume.next(0)),
      )
      .subscribe(() => this.draw(this.microphone.spectrum()));
  }

  private draw(spectrum: Uint8Array): void {
    const level = spectrum.reduce((sum, value) => sum + value, 0) / (spectrum.length * 255);
    this.volume = this.volume * 0.85 + level * 0.15;
    this.mode.smoothedVolume.next(this.volume);

    this.bars().forEach(({ nativeElement: { style } }, index) => {
      const value = (spectrum[Math.floor((index / BARS) * SHOWN_BINS)] ?? 0) / 255;
      const nearness = 1 - Math.abs(MIDDLE - index) / MIDDLE;
      style.height = `${Math.min(28, 3 + value * 18 + this.volume * 10 * nearness)}px`;
      style.opacity = String(0.5 + value * 0.5);
    });
  }
}
