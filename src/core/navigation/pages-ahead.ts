import { Injectable, inject } from '@angular/core';
import { QueryClient } from '../data/query-client';
import { whenIdle } from '../window/when-idle';
import { PageFinder } from './page-finder';

/** How often to check whether the screen has its data. */
const PAUSE_MS = 200;
/** People who have typed within this time may type on, and loading code would hold up the next letter. */
const TYPING_MS = 2000;

/** Questions and results. Any page may show them, perhaps after the connection is gone. */
const ANYWHERE = ['confirm-page', 'success'];

const pause = () => new Promise<void>((done) => setTimeout(done, PAUSE_MS));

/** Loads pages' code before anybody asks for it, so that the first press on a menu entry shows its page at once. */
@Injectable({ providedIn: 'root' })
export class PagesAhead {
  private readonly pages = inject(PageFinder);
  private readonly queries = inject(QueryClient);
  private readonly asked = new Set<string>();
  /** The pause lets the first screen begin to read its data. */
  private work: Promise<unknown> = pause();
  private typedAt = -Infinity;

  constructor() {
    window.addEventListener('keydown', () => (this.typedAt = performance.now()), { capture: true });
  }

  /** Loads one page after the other, while nobody types and neither the browser nor the screen waits for anything. */
  fetch(paths: readonly string[]): void {
    if (savesData()) return;
    if (!this.asked.size) this.next(() => import('../modal/modal-opener').catch(() => undefined));
    for (const path of [...paths, ...ANYWHERE]) {
      if (this.asked.has(path)) continue;
      this.asked.add(path);
      this.next(() => this.pages.prefetch(path));
    }
  }

  private next(bring: () => Promise<unknown>): void {
    this.work = this.work.then(() => this.rest()).then(bring);
  }

  private async rest(): Promise<void> {
    const isBusy = () =>
      !navigator.onLine || this.queries.cache.isFetching() || performance.now() - this.typedAt < TYPING_MS;
    while (isBusy()) await pause();
    await new Promise<void>((done) => whenIdle(done));
  }
}

/** Whether little data should be loaded. Not every browser says so. */
function savesData(): boolean {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  return connection?.saveData === true;
}
