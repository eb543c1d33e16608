import { computed, Injectable, signal } from '@angular/core';

/** Asks the user to set a password. The model's call waits until they have done so or declined. */
@Injectable()
export class PasswordPrompt {
  private readonly waitingCalls = signal<readonly ((answer: string) => void)[]>([]);

  readonly isPasswordOverlayVisible = computed(() => this.waitingCalls().length > 0);

  /** Resolves with the answer for the model. */
  ask(): Promise<string> {
    return new Promise((resolve) => this.waitingCalls.update((calls) => [...calls, resolve]));
  }

  close(answer: string): void {
    for (const resolve of this.waitingCalls()) resolve(answer);
    this.waitingCalls.set([]);
  }
}
