import { effect, inject, untracked } from '@angular/core';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { RightSidePanelService } from './right-side-panel-service';

/**
 * Leads from a page that has nothing to show to the page of its list. Call it where `inject()` works.
 *
 *     leaveWhen(() => !this.entry, 'integrations/all');
 */
export function leaveWhen(isEmpty: () => boolean, path: string, values: PageValues = {}): void {
  const panel = inject(RightSidePanelService);
  const params = inject(PageParams);
  effect(() => {
    // A page below the panel can leave only once the panel has closed.
    panel.isOpen();
    if (isEmpty()) untracked(() => void panel.returnTo(params, path, values));
  });
}
