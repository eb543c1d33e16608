import { Injectable } from '@angular/core';

const MAX_REQUESTS_PER_WINDOW = 3;
const WINDOW_MS = 1000;

type Windows = Map<string, { count: number; resetTime: number }>;

/** Stops a page that has run into a loop from flooding the back end. */
@Injectable({ providedIn: 'root' })
export class RateLimiter {
  private readonly windows: Record<'read' | 'write', Windows> = { read: new Map(), write: new Map() };

  /** Counts a request and says whether it may go. The time window begins with the first request. */
  allows(kind: 'read' | 'write', key: string): boolean {
    const windows = this.windows[kind];
    const now = Date.now();
    for (const [known, { resetTime }] of windows) if (resetTime <= now) windows.delete(known);
    const window = windows.get(key) ?? { count: 0, resetTime: now + WINDOW_MS };
    windows.set(key, window);
    window.count++;
    return window.count <= MAX_REQUESTS_PER_WINDOW;
  }

  forgetReads(): void {
    this.windows.read.clear();
  }
}
