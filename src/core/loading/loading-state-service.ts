import { Injectable } from '@angular/core';
import { Holds } from './holds';

/** The longest time for which an action keeps the whole screen from being used. */
const COVER_LIMIT = 15_000;

/** The busy state that all kit buttons and field actions share: while one action runs, no other starts. */
@Injectable({ providedIn: 'root' })
export class LoadingStateService {
  private readonly actions = new Holds();
  private readonly covers = new Holds();

  /** Whether the screen refuses presses; `LoadingLayersComponent` draws the layer that catches them. */
  readonly covered = this.covers.any;

  get loading(): boolean {
    return this.actions.any();
  }

  /** Runs an action and is busy until it has settled. */
  async run<T>(action: () => T | Promise<T>): Promise<T> {
    const letGo = this.actions.hold();
    const uncover = this.covers.hold(COVER_LIMIT);
    try {
      return await action();
    } finally {
      uncover();
      letGo();
    }
  }
}
