import { Injectable } from '@angular/core';

const PREFIX = 'handover/';

/**
 * Hands a value to a page that the writer does not open itself: one that follows a sign-in, a partner's site or a new
 * document. Each receiving page has its own key. The value is gone once it is taken, or when the tab closes.
 *
 *     handover.leave('authorization', { addressId });             // before the partner's site opens
 *     const left = handover.take<{ addressId: number }>('authorization');   // on the page that comes back
 *
 * A page that needs the value again after a reload puts it into its `PageParams`.
 */
@Injectable({ providedIn: 'root' })
export class Handover {
  private readonly held = new Map<string, unknown>();

  leave(page: string, value: unknown): void {
    sessionStorage.setItem(PREFIX + page, JSON.stringify(value ?? null));
  }

  /** Like `leave`, for values too large for the browser's storage, such as photos. They end with a reload. */
  hold(page: string, value: unknown): void {
    this.held.set(page, value);
  }

  take<T>(page: string): T | null {
    const held = this.held.get(page);
    if (this.held.delete(page)) return held as T;
    const text = sessionStorage.getItem(PREFIX + page);
    sessionStorage.removeItem(PREFIX + page);
    return text === null ? null : (JSON.parse(text) as T);
  }

  /** Called when an account leaves the device: the next person gets nothing. */
  clear(): void {
    this.held.clear();
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(PREFIX)) sessionStorage.removeItem(key);
  }
}
