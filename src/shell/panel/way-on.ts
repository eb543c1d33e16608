import { DestroyRef, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { RightSidePanelService } from './right-side-panel-service';

/**
 * Opens what follows a form that stands on pages and in modals. It replaces a page, but leaves the page below a modal.
 * People who have left the form meanwhile stay where they are. Call it where `inject()` works.
 *
 *     private readonly goOn = wayOn();
 *
 *     await this.goOn('success', { header: 'Saved', buttonRoute: 'overview' });
 */
export function wayOn(): (path: string, values?: PageValues) => Promise<void> {
  const panel = inject(RightSidePanelService);
  const params = inject(PageParams);
  const life = inject(DestroyRef);
  if (!inject(ModalRef, { optional: true })) return (path, values) => panel.replacePage(params, path, values);
  return async (path, values) => {
    if (!life.destroyed) await panel.navigateTo(path, values);
  };
}
