import { effect, inject, untracked } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { PropertyNeed } from '~/properties/shared/property-need';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { NO_PROPERTY } from './shared/task-words';

/** For a page that adds something to a property: if the account turns out to have none, says so and goes back. */
export function leaveWithoutProperty(properties: () => readonly unknown[] | undefined): void {
  const need = inject(PropertyNeed);
  const panel = inject(RightSidePanelService);
  const params = inject(PageParams);
  effect(() => {
    if (properties()?.length !== 0) return;
    untracked(() => {
      void need.tell(NO_PROPERTY);
      void panel.leavePage(params);
    });
  });
}
