import { effect, inject, untracked } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { WindowService } from '~/core/window/window-service';

/** For a list whose path may end in `:taskId`, as in shared links: calls `open` once, when the list has loaded. */
export function openLinkedRecord<Row extends { id: number }>(
  list: () => readonly Row[] | undefined,
  open: (id: number, listed: Row | undefined) => unknown,
): void {
  const params = inject(PageParams);
  const window = inject(WindowService);
  const taskId = params.get<string>('taskId');
  if (taskId === undefined || params.get('hasOpenedLink')) return;

  const waiting = effect(() => {
    const rows = list();
    if (!rows) return;
    waiting.destroy();
    untracked(() => {
      // On a phone, the list is made anew after the record, and must not open it again.
      if (!window.isDesktopRes) params.set({ hasOpenedLink: true });
      const id = Number(taskId);
      open(
        id,
        rows.find((row) => row.id === id),
      );
    });
  });
}
