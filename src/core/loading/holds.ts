import { computed, signal } from '@angular/core';
import { newestModalOpening, nextMoment } from '../modal/open-modals';

/**
 * Tells whether any caller of `hold` still keeps something busy, such as the loading bars. A hold does not count while
 * a later modal is open: an action may be asking a question there.
 */
export class Holds {
  private readonly since = signal<readonly number[]>([]);

  readonly any = computed(() => this.since().some((since) => since > newestModalOpening()));

  /** Returns the function that ends the hold, which lasts `limit` ms at most. */
  hold(limit?: number): () => void {
    const since = nextMoment();
    const letGo = () => {
      clearTimeout(timer);
      this.since.update((others) => others.filter((other) => other !== since));
    };
    const timer = limit === undefined ? undefined : setTimeout(letGo, limit);
    this.since.update((others) => [...others, since]);
    return letGo;
  }

  clear(): void {
    this.since.set([]);
  }
}
