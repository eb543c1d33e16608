import { effect, inject, type Signal, untracked } from '@angular/core';
import type { Query } from '~/core/data/query';
import { PageParams } from '~/core/navigation/page-params';
import type { Pro } from '~/models/pro';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

/** Leads from a page about a pro to the list of pros if the address names no pro, or the pro is gone. */
export function leaveWithoutPro(all: Query<Pro[]>, pro: Signal<Pro | undefined>): void {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  effect(() => {
    if (!all.data() || all.fetching() || pro()) return;
    untracked(() => void panel.leavePage(params, { backPage: 'my-pros' }));
  });
}
