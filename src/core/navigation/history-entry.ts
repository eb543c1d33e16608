import { Location } from '@angular/common';
import { Injectable, inject } from '@angular/core';
import { PageInWindow } from './page-in-window';
import type { PageValues } from './page-params';
import type { ScrollPlaces } from './page-scroll';
import { sameValues } from './page-values';

/** The keys of the router's and the frame's notes in an entry, beside the page's values. */
const NOTES = new Set([
  'navigationId',
  'ɵrouterPageId',
  'ɵrouterUrl',
  'guestSessionStart',
  'pageScrolled',
  'pageTrail',
]);

export interface PageInHistory {
  path: string;
  values: PageValues;
  scrolled?: ScrollPlaces;
}

/** The current entry of the browser's history, from which a step back or a reload restores the page. */
@Injectable({ providedIn: 'root' })
export class HistoryEntry {
  private readonly location = inject(Location);
  private readonly inWindow = inject(PageInWindow);

  /** The values of the page's `PageParams`. */
  get values(): PageValues {
    return valuesOf(this.state);
  }

  set values(values: PageValues) {
    if (sameValues(values, this.values)) return;
    this.state = { ...values, ...this.notes };
  }

  /** The entry's place in the visit's history. */
  get position(): number {
    return (this.state['pageTrail'] as { position: number } | undefined)?.position ?? 0;
  }

  /** How far the page and its parts are scrolled. */
  get scrolled(): ScrollPlaces {
    return (this.state['pageScrolled'] as ScrollPlaces | undefined) ?? {};
  }

  set scrolled(pageScrolled: ScrollPlaces) {
    if (!sameValues(pageScrolled, this.scrolled)) this.state = { ...this.state, pageScrolled };
  }

  /**
   * Whether a guest's visit began at this entry, so that a step back to it shows the first question again. True only
   * once.
   */
  takeGuestStart(): boolean {
    const { guestSessionStart = false, ...state } = this.state;
    if (guestSessionStart) this.state = state;
    return !!guestSessionStart;
  }

  /** Marks this entry as the start of a guest's visit, and adds an entry for the visit itself. */
  beginGuestVisit(): void {
    const { guestSessionStart: _, ...state } = this.state;
    this.state = { ...state, guestSessionStart: true };
    this.location.go(this.location.path(true), '', state);
    this.inWindow.follow?.();
  }

  /**
   * Adds pages after this entry, as if each had opened the next, but shows none of them. With `replaceUrl`, the first
   * replaces this entry.
   */
  add(pages: readonly PageInHistory[], replaceUrl = false): void {
    const { notes } = this;
    for (const [index, { path, values, scrolled = {} }] of pages.entries()) {
      const state = { ...values, ...notes, pageScrolled: scrolled };
      if (replaceUrl && !index) this.location.replaceState(path, '', state);
      else this.location.go(path, '', state);
    }
  }

  private get notes(): PageValues {
    return notesOf(this.state);
  }

  private get state(): PageValues {
    return (this.location.getState() as PageValues | null) ?? {};
  }

  private set state(state: PageValues) {
    this.location.replaceState(this.location.path(true), '', state);
  }
}

/** The values that a page's opener has left in the state of a navigation or a history entry. */
export function valuesOf(state: unknown): PageValues {
  return Object.fromEntries(Object.entries(state ?? {}).filter(([name]) => !NOTES.has(name)));
}

/** The notes in the state, which no page sees. */
export function notesOf(state: unknown): PageValues {
  return Object.fromEntries(Object.entries(state ?? {}).filter(([name]) => NOTES.has(name)));
}
