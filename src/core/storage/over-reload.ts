import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { Viewer } from '../session/viewer';
import { Handover } from './handover';

/**
 * Keeps a value over a reload: returns what `read` gave when the last document of this tab ended, if the user is the
 * same. For values that belong to no single page; a page's own form has `keepEntered`. Call this where `inject()`
 * works.
 */
export function overReload<T>(name: string, read: () => T): T | null {
  const handover = inject(Handover);
  const viewer = inject(Viewer);
  const userId = viewer.userId();
  const left = handover.take<{ userId: typeof userId; value: T }>(name);
  fromEvent(window, 'pagehide')
    .pipe(takeUntilDestroyed())
    .subscribe(() => viewer.userId() === userId && handover.leave(name, { userId, value: read() }));
  return left?.userId === userId ? left.value : null;
}
