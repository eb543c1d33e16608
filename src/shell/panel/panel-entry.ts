import type { FoundPage } from '~/core/navigation/page-finder';
import type { PageInstance } from '~/core/navigation/page-instance';
import type { PageParams, PageValues } from '~/core/navigation/page-params';
import type { ScrollPlaces } from '~/core/navigation/page-scroll';

/** One page in the stack of the right side panel. Covered pages are not kept, but made anew from this. */
export interface PanelEntry {
  /** As it was opened, with the ids filled in. */
  path: string;
  found: FoundPage;
  params: PageParams;
  /** The id of the user who has opened it. */
  openedBy?: number | null;
  /** With which values it was opened, and when, by the page's clock. */
  opened?: { values: PageValues; at: number };
  /** How far the page and its parts were scrolled when another one covered it. */
  scrolled: ScrollPlaces;
  /** Something was entered in it when another page covered it. */
  heldEntries?: boolean;
  /** The living page, while it is on top. */
  page?: PageInstance;
}
