import { Injectable, inject } from '@angular/core';
import { QueryClient } from '../data/query-client';
import { whenIdle } from '../window/when-idle';
import { PageFinder } from './page-finder';

/** How often to look whether the screen has its data. */
const PAUSE_MS = 200;

const pause = () => new Promise<void>((done) => setTimeout(done, PAUSE_MS));

/** Fetches pages' code before anybody asks for it, so that the first press on a menu entry shows its page at once. */
@Injectable({ providedIn: 'root' })
export class PagesAhead {
  private readonly pages = inject(PageFinder);
  private readonly queries = inject(QueryClient);
  private readonly asked = new Set<string>();
  /** It begins when the first screen has begun to read. */
  private work = pause();

  /** One page after the other, whenever neither the browser nor the screen waits for anything. */
  fetch(paths: readonly string[]): void {
    if (savesData()) return;
    for (const path of paths) {
      if (this.asked.has(path)) continue;
      this.asked.add(path);
      this.work = this.work.then(() => this.rest()).then(() => this.pages.prefetch(path));
    }
  }

  private async rest(): Promise<void> {
    while (this.queries.cache.isFetching()) await pause();
    await new Promise<void>((done) => whenIdle(done));
  }
}

/** Not every browser tells. */
function savesData(): boolean {
  const { connection } = navigator as { connection?: { saveData?: boolean } };
  return connection?.saveData === true;
}
