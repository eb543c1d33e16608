import { DestroyRef, inject } from '@angular/core';
import { ModalRef } from '~/core/modal/modal-ref';
import { PageParams, type PageValues } from '~/core/navigation/page-params';
import { RightSidePanelService } from './right-side-panel-service';

/**
 * Opens the page that follows a form. If the form is a page, the new page replaces it; if it is a modal, the page below
 * stays. Nothing opens if the person has left the form meanwhile. Call it where `inject()` works.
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
