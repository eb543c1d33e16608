import { Injectable, inject } from '@angular/core';
import type { PageParams, PageValues } from '~/core/navigation/page-params';
import { Viewer } from '~/core/session/viewer';
import { Handover } from '~/core/storage/handover';
import type { PanelEntry } from './panel-entry';

interface LeftPage {
  path: string;
  userId?: number | null;
  opening: PageValues;
  values: PageValues;
}

const NAME = 'panel';

/**
 * A reload closes the panel. The pages in which something was entered wait in this tab, and whoever opens one of them in
 * the same way goes on with it.
 */
@Injectable({ providedIn: 'root' })
export class LeftPages {
  private readonly handover = inject(Handover);
  private readonly viewer = inject(Viewer);
  private pages = this.handover.take<LeftPage[]>(NAME) ?? [];

  /** Gives a new page what was entered in it, once. */
  recall(path: string, params: PageParams): void {
    const userId = this.viewer.userId();
    const index = this.pages.findIndex(
      (page) => page.path === path && page.userId === userId && params.match(page.opening),
    );
    const [page] = index < 0 ? [] : this.pages.splice(index, 1);
    if (page) params.setEntered(page.values);
  }

  /** The document ends. Another user may have signed in since a page was opened: nothing is left for them. */
  keep(entries: readonly PanelEntry[]): void {
    const entered = entries
      .filter(({ params }) => params.isEntered)
      .map(({ path, params, openedBy }) => ({
        path,
        userId: openedBy,
        opening: params.opening,
        values: params.kept(),
      }));
    const userId = this.viewer.userId();
    this.handover.leave(
      NAME,
      [...entered, ...this.pages].filter((page) => userId && page.userId === userId),
    );
  }
}
