import type { WritableSignal } from '@angular/core';
import { DestroyRef, inject } from '@angular/core';
import { Loading } from '../loading/loading';
import { pressAction } from './press-action';

/**
 * Runs presses that load something before they open a page: one at a time, with the loading bar. `shown` is as in
 * `pressAction`.
 */
export class SlowPress {
  private readonly lifetime = inject(DestroyRef);
  private readonly attempt: (work: () => Promise<void>) => Promise<void>;
  private isRunning = false;

  constructor(shown: number | WritableSignal<string> = 5000) {
    this.attempt = pressAction((work: () => Promise<void>) => work(), shown);
  }

  /** `isWanted` returns false once the person has left the page. */
  @Loading({ bar: true })
  async run(work: (isWanted: () => boolean) => Promise<void>): Promise<void> {
    if (this.isRunning) return;
    this.isRunning = true;
    await this.attempt(() => work(() => !this.lifetime.destroyed));
    this.isRunning = false;
  }
}
