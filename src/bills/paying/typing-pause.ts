import { DestroyRef, inject, signal } from '@angular/core';

const PAUSE_MS = 500;

/** Delays a preview while an amount is being typed. Create it where `inject()` works. */
export class TypingPause {
  private readonly timer = signal<ReturnType<typeof setTimeout> | undefined>(undefined);

  constructor() {
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer()));
  }

  isTyping(): boolean {
    return this.timer() !== undefined;
  }

  typed(): void {
    clearTimeout(this.timer());
    this.timer.set(setTimeout(() => this.timer.set(undefined), PAUSE_MS));
  }
}
