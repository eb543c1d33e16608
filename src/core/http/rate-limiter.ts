import { Injectable } from '@angular/core';

const MAX_REQUESTS_PER_WINDOW = 3;
const WINDOW_MS = 1000;

/** Stops a page that has run into a loop from flooding the back end. */
@Injectable({ providedIn: 'root' })
export class RateLimiter {
  private readonly windows = new Map<string, { count: number; resetTime: number }>();

  /** Counts a request and says whether it may go. The window is fixed from the first request on. */
  allows(key: string): boolean {
    const now = Date.now();
    for (const [known, { resetTime }] of this.windows) if (resetTime <= now) this.windows.delete(known);
    const window = this.windows.get(key) ?? { count: 0, resetTime: now + WINDOW_MS };
    this.windows.set(key, window);
    window.count++;
    return window.count <= MAX_REQUESTS_PER_WINDOW;
  }
}
