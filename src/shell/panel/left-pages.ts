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
 * Keeps pages in which something was entered when a reload or a narrower window closes the panel. If a page is opened
 * in this tab again in the same way, what was entered is back.
 */
@Injectable({ providedIn: 'root' })
export class LeftPages {
  private readonly handover = inject(Handover);
  private readonly viewer = inject(Viewer);
  private pages = this.handover.take<LeftPage[]>(NAME) ?? [];

  /** Puts what was entered in a page earlier into the new page. */
  recall(path: string, params: PageParams): void {
    const userId = this.viewer.userId();
    const index = this.pages.findIndex(
      (page) => leadsTo(path, page.path) && page.userId === userId && params.match(page.opening),
    );
    const [page] = index < 0 ? [] : this.pages.splice(index, 1);
    if (page) params.setEntered(page.values);
  }

  /** Keeps the pages of a panel that closes without the person's doing. */
  keep(entries: readonly PanelEntry[]): void {
    this.pages = this.with(entries);
  }

  /** Keeps the pages for the next document, not for this one: if it is shown again, its panel is still open. */
  handOver(entries: readonly PanelEntry[]): void {
    this.handover.leave(NAME, this.with(entries));
  }

  /** The pages to keep: only those in which the present user has entered something. */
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
