import type { FoundPage } from '~/core/navigation/page-finder';
import type { PageInstance } from '~/core/navigation/page-instance';
import type { PageParams, PageValues } from '~/core/navigation/page-params';
import type { ScrollPlaces } from '~/core/navigation/page-scroll';

/** A page in the stack of the right side panel. Covered pages are not kept, but made anew from this record. */
export interface PanelEntry {
  /** The path of the page, with the ids filled in. */
  path: string;
  found: FoundPage;
  params: PageParams;
  /** The id of the user who opened the page. */
  openedBy?: number | null;
  /** How the page was opened. `at` is in ms since the document began. */
  opened?: { values: PageValues; at: number };
  /** How far the page and its parts were scrolled when another page covered it. */
  scrolled: ScrollPlaces;
  /** Whether something was entered in the page when another page covered it. */
  heldEntries?: boolean;
  /** The living page, while it is on top. */
  page?: PageInstance;
}
