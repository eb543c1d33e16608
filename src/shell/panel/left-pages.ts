import { Injectable, inject } from '@angular/core';
import { leadsTo } from '~/core/navigation/leads-to';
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
 * A reload closes the panel, and so does a window that turns narrow. The pages in which something was entered wait in
 * this tab, and whoever opens one of them in the same way goes on with it.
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
      (page) => leadsTo(path, page.path) && page.userId === userId && params.match(page.opening),
    );
    const [page] = index < 0 ? [] : this.pages.splice(index, 1);
    if (page) params.setEntered(page.values);
  }

  /** The panel closes under the person's hands. */
  keep(entries: readonly PanelEntry[]): void {
    this.pages = this.with(entries);
  }

  /** The document ends, or rests while the person is elsewhere: then these pages stay open. */
  handOver(entries: readonly PanelEntry[]): void {
    this.handover.leave(NAME, this.with(entries));
  }

  /** Another user may have signed in since a page was opened: nothing is left for them. */
  private with(entries: readonly PanelEntry[]): LeftPage[] {
    const userId = this.viewer.userId();
    const entered = entries
      .filter(({ params }) => params.isEntered)
      .map(({ path, params, openedBy }) => ({
        path,
        userId: openedBy,
        opening: params.opening,
        values: params.kept(),
      }));
    return [...entered, ...this.pages].filter((page) => userId && page.userId === userId);
  }
}
