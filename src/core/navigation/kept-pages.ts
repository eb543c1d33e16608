import { Injectable, inject } from '@angular/core';
import { type DetachedRouteHandle, destroyDetachedRouteHandle } from '@angular/router';
import { WindowService } from '../window/window-service';
import { leadsTo } from './leads-to';
import type { PageParams } from './page-params';

/** The paths of the main pages. These wait as they were left until the person returns to them. */
export const MAIN_PAGES = [
  'overview',
  'schedule',
  'messages',
  'maintenance',
  'checklists',
  'inventory',
  'bills',
  'my-pros',
  'automations/summary',
  'more',
];

const KEPT_FOR = 3 * 60 * 60 * 1000;

interface KeptPage {
  handle: DetachedRouteHandle;
  params: PageParams;
  since: number;
}

/** Keeps the main pages alive while they are not on the screen. */
@Injectable({ providedIn: 'root' })
export class KeptPages {
  private readonly windowService = inject(WindowService);
  private readonly pages = new Map<string, KeptPage>();

  /** Whether the page at `address` is kept while the page at `next` is shown. */
  keeps(address: string, next: string): boolean {
    if (leadsTo(next, address)) return true;
    // Phones make every page anew.
    if (!this.windowService.isDesktopRes) return false;
    return MAIN_PAGES.some((page) => leadsTo(page, address) && !leadsTo(page, next));
  }

  keep(path: string, handle: DetachedRouteHandle, params: PageParams): void {
    this.drop(path);
    this.pages.set(path, { handle, params, since: Date.now() });
  }

  find(path: string): KeptPage | undefined {
    const page = this.pages.get(path);
    return page && Date.now() - page.since < KEPT_FOR ? page : undefined;
  }

  /** Forgets a page that returns to the screen. */
  release(path: string): void {
    this.pages.delete(path);
  }

  /** Ends all kept pages, so that each is made anew. */
  clear(): void {
    for (const path of [...this.pages.keys()]) this.drop(path);
  }

  private drop(path: string): void {
    const page = this.pages.get(path);
    this.pages.delete(path);
    if (page) destroyDetachedRouteHandle(page.handle);
  }
}
