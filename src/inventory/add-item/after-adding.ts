/*
 * Picks the way out once items are added, trying three cases in order: back to the route the page
 * came from, out of a page that is not on top of the panel, or from the panel to the list.
 */
import { Router } from '@angular/router';
import { inject } from '@angular/core';
import { CustomNavController } from '~/core/navigation/custom-nav-controller';
import { leadsTo } from '~/core/navigation/leads-to';
import { PageParams } from '~/core/navigation/page-params';
import { UtilService } from '~/core/util/util-service';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Leaves a page that has added items, for its `cameFromRoute` or for the list. Call it where `inject()` works. */
export function afterAdding(): (list: 'inventory' | 'assets') => Promise<unknown> {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  const navCtrl = inject(CustomNavController);
  const router = inject(Router);
  const util = inject(UtilService);

  return async (list) => {
    const cameFromRoute = params.get<string>('cameFromRoute');
    if (cameFromRoute) return panel.returnTo(params, cameFromRoute);
    // Compared by identity, so an empty panel counts as not being on top too.
    if (panel.top()?.params !== params)
      return panel.leavePage(params, util.isCordova() ? {} : { backPage: list });
    return leadsTo(list, router.url) ? panel.closeRightSidePanel() : navCtrl.navigateForward(list);
  };
}
