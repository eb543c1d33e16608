import { Location, LocationStrategy, type PopStateEvent } from '@angular/common';
import { Injectable, Injector, inject, untracked } from '@angular/core';
import { Router } from '@angular/router';
import { Subject, type SubscriptionLike } from 'rxjs';
import { Viewer } from '../session/viewer';
import { PageInWindow } from './page-in-window';
import { notesOf, valuesOf } from './history-entry';
import type { PageValues } from './page-params';

/** Something over the page that handles a step through the history. The page below stays as it is. */
export interface StepTaker {
  wants(step: 'back' | 'forward'): boolean;
  take(): void;
}

/** The place of an entry in the visit, written into the entry itself to outlive a reload. */
interface Trail {
  position: number;
  /** The addresses behind this entry, the nearest last. */
  behind: string[];
  /** The entry's user. Null for a visitor, who may sign in and go on. */
  userId: number | null;
  /** Whether this is a spare entry below the visit's first page, to keep a step back inside the application. */
  isSpare?: boolean;
  /** Whether a spare entry lies behind this one. */
  hasSpare?: boolean;
}

/** The most addresses to keep. Browsers keep fifty entries. */
const TRAIL_LENGTH = 40;

/** The browser's history as the router sees it. Every entry and every step passes through here first. */
@Injectable({ providedIn: 'root' })
export class PageLocation extends Location {
  // Gets the router late: it is created with this location.
  private readonly injector = inject(Injector);
  private readonly viewer = inject(Viewer);
  private readonly steps = new Subject<PopStateEvent>();
  private takers: readonly StepTaker[] = [];
  private position = this.trail.position;
  /** The content of the current entry. After a step, it could no longer be read. */
  private written = { path: '', query: '', state: {} };
  /** A step that the application itself has begun, and what happens when it arrives. */
  private expected?: { position: number; arrive: (step: PopStateEvent) => void };

  constructor() {
    super(inject(LocationStrategy));
    super.subscribe((step) => this.hear(step));
  }

  /** The addresses of this visit behind the current entry, the nearest last. */
  get behind(): readonly string[] {
    return this.trail.behind;
  }

  /**
   * Registers a taker, which may handle steps through the history. The newest is asked first. Call the result to remove
   * the taker.
   */
  takeSteps(taker: StepTaker): () => void {
    this.takers = [...this.takers, taker];
    if (taker.wants('back')) this.makeRoom();
    return () => (this.takers = this.takers.filter((other) => other !== taker));
  }

  /**
   * Adds a spare history entry below the first page of a visit. Without it, a step back that should only close a modal
   * or panel would leave the application. The page keeps its position.
   */
  makeRoom(): void {
    const { trail } = this;
    if (trail.behind.length || trail.hasSpare) return;
    const path = this.path(true);
    const state = super.getState() as object | null;
    const spare: Trail = { ...trail, position: trail.position - 1, isSpare: true };
    super.replaceState(path, '', { ...state, pageTrail: spare });
    super.go(path, '', { ...state, pageTrail: { ...trail, hasSpare: true } satisfies Trail });
  }

  /**
   * The state of the present history entry. If another user has left the entry behind, their page's values are missing.
   */
  override getState(): unknown {
    const state = super.getState();
    const { userId } = this.trail;
    return userId && userId !== this.userId ? notesOf(state) : state;
  }

  /** Adds the values to those of the entry that is reached, before its page is made. */
  override historyGo(distance = 0, values: PageValues = {}): void {
    this.travel(distance, (step) => {
      if (this.trail.isSpare) return this.leave();
      const state = { ...(this.getState() as object | null), ...values };
      if (Object.keys(values).length) this.replaceState(this.path(true), '', state);
      this.steps.next({ ...step, state });
    });
  }

  override back(): void {
    this.historyGo(-1);
  }

  override go(path: string, query = '', state: object | null = null): void {
    this.position = this.trail.position + 1;
    const behind = [...this.behind, this.path()].slice(-TRAIL_LENGTH);
    const { position, userId } = this;
    this.written = { path, query, state: { ...state } };
    super.go(path, query, { ...state, pageTrail: { position, behind, userId } satisfies Trail });
  }

  override replaceState(path: string, query = '', state: unknown = null): void {
    const { trail } = this;
    const userId = this.userId ?? trail.userId;
    this.written = { path, query, state: { ...(state as object | null) } };
    super.replaceState(path, query, {
      ...(state as object | null),
      pageTrail: { ...trail, isSpare: undefined, userId },
    });
  }

  override subscribe(onStep: (step: PopStateEvent) => void): SubscriptionLike {
    return this.steps.subscribe(onStep);
  }

  /**
   * Whether the router replaces the history entry. Not for the same path with other values: that is another page, from
   * which people can go back.
   */
  override isCurrentPathEqualTo(path: string, query?: string): boolean {
    const { page } = this.injector.get(PageInWindow);
    const navigation = this.injector.get(Router).currentNavigation();
    return (
      super.isCurrentPathEqualTo(path, query) &&
      (!page || page.params.match(valuesOf(navigation?.extras.state)))
    );
  }

  private hear(step: PopStateEvent): void {
    if (step.type !== 'popstate') return;
    const { expected, position: from } = this;
    this.expected = undefined;
    this.position = this.trail.position;
    if (expected?.position === this.position) return expected.arrive(step);

    // If only the fragment was changed, the entry has no state, and no taker gets the step.
    const distance = step.state ? this.position - from : 0;
    // Only single steps go to a taker: people who jump over several entries want the page there.
    const direction = distance === -1 ? 'back' : distance === 1 ? 'forward' : undefined;
    const taker = direction && this.takers.findLast((other) => other.wants(direction));
    // Undoes the step first: whatever follows must find the page's own entry.
    if (taker) this.travel(-distance, () => taker.take());
    else if (direction === 'back' && this.trail.isSpare) this.leave();
    else this.steps.next({ ...step, state: this.getState() });
  }

  /** Leaves the application from its first page. In a new tab nothing lies behind, and the person stays. */
  private leave(): void {
    const { path, query, state } = this.written;
    this.replaceState(path, query, state);
    super.historyGo(-1);
  }

  private travel(distance: number, arrive: (step: PopStateEvent) => void): void {
    this.expected = { position: this.position + distance, arrive };
    super.historyGo(distance);
  }

  private get userId(): number | null {
    return untracked(this.viewer.userId);
  }

  private get trail(): Trail {
    const { pageTrail } = (super.getState() ?? {}) as { pageTrail?: Trail };
    return pageTrail ?? { position: 0, behind: [], userId: null };
  }
}
