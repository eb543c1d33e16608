import { Injectable, inject } from '@angular/core';
import { QueryClient } from '../data/query-client';
import { whenIdle } from '../window/when-idle';
import { PageFinder } from './page-finder';

/** How often to look whether the screen has its data. */
const PAUSE_MS = 200;
/** People who have typed within this time may go on, and the code of a page would hold up the next letter. */
const TYPING_MS = 2000;

/** Questions and results, which any page may show, also once the connection is gone. */
const ANYWHERE = ['confirm-page', 'success'];

const pause = () => new Promise<void>((done) => setTimeout(done, PAUSE_MS));

/** Fetches pages' code before anybody asks for it, so that the first press on a menu entry shows its page at once. */
@Injectable({ providedIn: 'root' })
export class PagesAhead {
  private readonly pages = inject(PageFinder);
  private readonly queries = inject(QueryClient);
  private readonly asked = new Set<string>();
  /** It begins when the first screen has begun to read. */
  private work: Promise<unknown> = pause();
  private typedAt = -Infinity;

  constructor() {
    window.addEventListener('keydown', () => (this.typedAt = performance.now()), { capture: true });
  }

  /** One page after the other, whenever nobody types and neither the browser nor the screen waits for anything. */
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

/** Not every browser tells. */
function savesData(): boolean {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  return connection?.saveData === true;
}
