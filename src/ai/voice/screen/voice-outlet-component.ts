import { NgComponentOutlet } from '@angular/common';
import { Component, effect, inject, signal, type Type } from '@angular/core';
import { UtilService } from '~/core/util/util-service';
import { VoiceMode } from '../voice-mode';

/** The place of the voice screen in the chat. It fetches the screen's code when voice mode is first switched on. */
@Component({
  selector: 'app-voice-outlet',
  imports: [NgComponentOutlet],
  template: '<ng-container *ngComponentOutlet="screen()" />',
})
export class VoiceOutletComponent {
  private readonly mode = inject(VoiceMode);
  private readonly util = inject(UtilService);

  protected readonly screen = signal<Type<unknown> | null>(null);

  constructor() {
    effect(() => {
      if (this.mode.isVoiceMode() && !this.screen()) void this.load();
    });
  }

  private async load(): Promise<void> {
    try {
      this.screen.set((await import('./voice-screen-component')).VoiceScreenComponent);
    } catch {
      this.util.showError('Voice connection error');
      this.mode.exitVoiceMode();
    }
  }
}
