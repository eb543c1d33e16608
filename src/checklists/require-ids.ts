import { afterNextRender, inject } from '@angular/core';
import { PageParams } from '~/core/navigation/page-params';
import { RightSidePanelService } from '~/shell/panel/right-side-panel-service';

export type IdName = 'taskListId' | 'addressId' | 'roomId' | 'toDoId' | 'jobId';

/** Opens the editor in place of a page that lacks what it needs. Call it where `inject()` works. */
export function leadToEditor(): void {
  const params = inject(PageParams);
  const panel = inject(RightSidePanelService);
  afterNextRender(() => void panel.returnTo(params, 'to-dos'));
}

/** Returns whether the page has all these parameters. If not, the editor opens in its place. */
export function requireIds(...names: IdName[]): boolean {
  const params = inject(PageParams);
  const hasAll = names.every((name) => Number(params.get(name)));
  if (!hasAll) leadToEditor();
  return hasAll;
}
