import { effect, inject, untracked } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { PropertyNeed } from '~/properties/shared/property-need';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';
import { NO_PROPERTY } from './shared/task-words';

/** For the page of something new: says so and goes back once it is known that the account has no property. */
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
