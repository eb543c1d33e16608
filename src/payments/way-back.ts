import { inject } from '@angular/core';
import { IN_PANEL } from '~/core/navigation/in-panel';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/**
 * Leaves a page that has changed a payment method. In the panel, the page below shows, otherwise the list of methods.
 */
export function wayBackToMethods(): () => Promise<void> {
  const panel = inject(RightSidePanelService);
  const params = inject(PageParams);
  const inPanel = inject(IN_PANEL);
  return () => panel.leavePage(params, inPanel() ? {} : { backPage: 'payment-methods' });
}
