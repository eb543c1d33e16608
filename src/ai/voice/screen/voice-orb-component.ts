import { Component, ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { VoiceMode } from '../voice-mode';

/** Stands behind the messages, and grows and glows with the user's voice. */
@Component({ selector: 'app-voice-orb', template: '', styleUrl: './voice-orb-component.scss' })
export class VoiceOrbComponent {
  constructor() {
    const { style } = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    inject(VoiceMode)
      .smoothedVolume.pipe(takeUntilDestroyed())
      .subscribe((volume) => style.setProperty('--vol', volume.toFixed(3)));
  }
}
