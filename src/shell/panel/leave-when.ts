import { effect, inject, untracked } from '@angular/core';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { RightSidePanelService } from './right-side-panel-service';

/**
 * Closes a page that has nothing to show, and shows the page of its list. Call it where `inject()` works.
 *
 *     leaveWhen(() => !this.entry, 'integrations/all');
 */
export function leaveWhen(isEmpty: () => boolean, path: string, values: PageValues = {}): void {
  const panel = inject(RightSidePanelService);
  const params = inject(PageParams);
  effect(() => {
    // Tries again once the panel has closed: a page below can't leave earlier.
    panel.isOpen();
    if (isEmpty()) untracked(() => void panel.returnTo(params, path, values));
  });
}
